# What a new user does on the first day, in the steps of screen.sh.

password="tea at four"

set_up_shop() {
    expect "I agree"
    press space
    expect "Create account"
    expect "Username"
    write owner
    fill "Password" "$password"
    fill "Type the password again" "$password"
    press Return
    expect "I've saved my recovery code"
    press space
    use "Continue"

    expect "Company Name"
    write "Sunrise Stores"
    use "Continue"
    expect "Currency"
    use "Continue"
    expect "Purchase Bills & Suppliers"
    use "Continue"
    expect "Quick bill"
}

# Two at 250, and 18 % tax.
sell() {
    local words
    press ctrl+q
    expect "Customer Name*"
    write "Ravi Kumar"
    press ctrl+m
    expect "Item Name"
    write "Rice"
    fill "Unit Price" 250
    fill "Quantity" 2
    use "Add"
    expect "Customer Name*"
    press ctrl+s
    expect "Preview PDF*"

    save_by "Download*" "$scratch/invoice"
    for words in "Sunrise Stores" "Ravi Kumar" "Rice" "590.00"; do
        grep -qF "$words" <(pdftotext "$scratch/invoice" -) || fail "The PDF doesn't say \"$words\""
    done
}

find_the_sale() {
    start_program
    expect "Username"
    write owner
    fill "Password" "$password"
    press Return
    expect "Quick bill"
    use "Invoices"
    expect "Search*"
    tab_to "*#00000001*Ravi Kumar*590.00*"
    take_picture
    end_program
}
