/*
 * Fixed tables from which the sample shop is put together: goods, services, names and places,
 * including entries with long texts, other scripts, markup and extreme prices. The code draws from
 * them by their size, so a table can grow without other changes, but the same seed then gives
 * another shop. The order matters where entries are taken in turn, as with goods, grades and odd
 * customers.
 */
#pragma once

/// What the sample shop sells, and to whom.

struct Goods {
    // Names must differ from each other, because placeOf finds a product by its name alone.
    const char *name;
    // Exactly "kg" lets newItem add quarters to the quantity. It may be empty, as for some
    // services.
    const char *unit;
    // Kept as text, since codes such as 0713 begin with a zero. It may be empty.
    const char *hsn;
    int taxRate;
    // Not always a round amount: 3.333 is stored as it stands, while the purchase price made from
    // it is rounded to 2.67.
    double price;
};

// These take the first places in m_products, in this order, and variants for bigger shops are made
// from them. Purchase bills without a shortage draw from these alone.
inline constexpr Goods goods[] = {
    {"Basmati rice 5 kg", "bag", "1006", 5, 640},
    {"Toor dal 1 kg", "pack", "0713", 5, 165},
    {"Wheat flour 10 kg", "bag", "1101", 5, 420},
    {"Loose jaggery", "kg", "1701", 5, 72.5},
    {"Mustard oil 1 litre", "btl", "1514", 5, 182},
    {"Assam tea 500 g", "pack", "0902", 5, 255},
    {"Turmeric powder 200 g", "pack", "0910", 5, 64},
    {"Cashew nuts", "kg", "0801", 5, 940},
    {"Glucose biscuits", "pack", "1905", 18, 10},
    {"Washing powder 1 kg", "pack", "3402", 18, 118},
    {"Bath soap, set of 4", "set", "3401", 18, 144},
    {"Steel water bottle", "pcs", "7323", 12, 389},
    {"Pressure cooker 5 litre", "pcs", "7323", 12, 2150},
    {"LED bulb 9 W", "pcs", "9405", 12, 99},
    {"Ceiling fan 1200 mm", "pcs", "8414", 18, 2890},
    {"Copper wire 1.5 sq mm", "mtr", "8544", 18, 21.4},
    {"Wall paint, white 20 litre", "drum", "3209", 18, 4350},
    {"Cement 50 kg", "bag", "2523", 28, 395},
    {"Cotton bedsheet, double", "pcs", "6304", 5, 799},
    {"School notebook 172 pages", "pcs", "4820", 12, 55},
    {"Ball pens, box of 20", "box", "9608", 18, 180},
    {"Printer paper A4", "pack", "4802", 12, 310},
    {"Wireless mouse", "pcs", "8471", 18, 649},
    {"Wooden chair", "nos", "9403", 18, 3200},
};

// Being in this table is what makes an entry a service, with unlimited stock and type "service".
inline constexpr Goods services[] = {
    {"Home delivery", "", "9965", 18, 60},
    {"Fan installation", "nos", "9954", 18, 250},
    {"Gift wrapping", "", "9985", 18, 30},
    {"Annual maintenance", "", "9987", 18, 4500},
};

// Taken in turn, one for each full pass through the goods. With seven grades and 24 goods, 168
// variants come before a name needs a number.
inline constexpr const char *grades[] = {"Premium",        "Economy", "Family pack", "Organic",
                                         "Export quality", "Classic", "Handmade"};

/// Products that show whether a page copes with them.
inline constexpr Goods oddGoods[] = {
    {"Loose toffee", "pcs", "1704", 12, 0.05},
    {"Cold storage plant with compressors, insulated panels, control room and installation at the site of "
     "the "
     "customer",
     "unit", "8418", 18, 34'567'890},
    {"बासमती चावल और दाल का त्योहारी उपहार पैकेट", "pack", "1006", 5, 1250},
    {"ગીર ગાયનું શુદ્ધ ઘી", "kg", "0405", 12, 1480},
    {"བོད་ཀྱི་སྤོས།", "box", "3307", 5, 220},
    {"手工陶瓷茶具", "set", "6912", 12, 3999.99},
    {"<b>Nuts & bolts</b> %1 \"M8\"", "", "", 0, 3.333},
};

// With 20 first and 20 last names there are 400 pairs, so a shop with more customers has
// namesakes. Only their ids tell them apart.
inline constexpr const char *firstNames[] = {
    "Asha",    "Ravi",  "Meera", "Kiran",  "Sunil", "Farida", "Gurpreet", "Anita", "Tenzin", "Joseph",
    "Lakshmi", "Imran", "Pooja", "Vikram", "Nisha", "Dorjee", "Harish",   "Zoya",  "Manoj",  "Sara"};

// Used alone too, before "Wholesale" or a trade, in the names of businesses.
inline constexpr const char *lastNames[] = {
    "Sharma", "Patel", "Iyer", "Khan",  "Das",      "Singh",  "Fernandes", "Reddy",  "Bhutia", "Joshi",
    "Mehta",  "Nair",  "Roy",  "Gupta", "Kulkarni", "Ansari", "Lama",      "Thomas", "Yadav",  "Bose"};

inline constexpr const char *trades[] = {"Traders",     "Stores",        "Enterprises", "Hotel",
                                         "Electricals", "Public School", "Clinic",      "Caterers"};

inline constexpr const char *streets[] = {"Station Road",  "Gandhi Chowk", "Lake View Colony", "Market Lane",
                                          "Temple Street", "Ring Road",    "Old Bus Stand"};

// A town with its postal code in one text, as it is printed in addresses. The state code is held
// apart because taxNumber puts it at the front.
struct Place {
    const char *name;
    const char *stateCode;
};

// Three of the six have state code 27, like the shop itself, so about half of the customers are
// from its own state and the others from elsewhere.
inline constexpr Place places[] = {{"Pune 411001", "27"},      {"Nashik 422001", "27"},
                                   {"Nagpur 440001", "27"},    {"Ahmedabad 380001", "24"},
                                   {"Bengaluru 560001", "29"}, {"Gangtok 737101", "11"}};

// Used in this order, so a small shop shows only the first ones: 12 customers reach the second
// entry, and all seven need 52 customers, which is 416 documents if no number is given.
inline constexpr const char *oddCustomers[] = {
    "Sri Venkateswara Wholesale Provision, Hardware, Stationery and General Merchants Cooperative Society "
    "Limited",
    "नेहा त्रिपाठी",
    "હેતલ પટેલ",
    "བསྟན་འཛིན་སྒྲོལ་མ།",
    "王小明",
    "O'Neil & <i>Sons</i>",
    "A",
};
