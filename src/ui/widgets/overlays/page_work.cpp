#include "ui/widgets/overlays/page_work.h"

PageWork PageWork::outlasting() const {
    return {page->window(), guard, [here = QPointer(page), reload = reload] {
                if (here)
                    reload();
            }};
}

void PageWork::complain(QWidget *context, const Failure &failure, Describe describe) {
    // A refusal concerns one record, so its message closes when the next document is opened.
    MessageBars::of(context).show({.text = describe ? describe(failure.text) : failure.text,
                                   .look = Message::Look::Error,
                                   .aboutDocument = failure.as<Refusal>().has_value()});
}
