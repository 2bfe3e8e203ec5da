/** Orders names as the phone's language does. The one collator: making another costs more than a long sort. */
export const compareNames = new Intl.Collator().compare;
