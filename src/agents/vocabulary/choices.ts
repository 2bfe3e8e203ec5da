/** One of a few values in a list. */
export interface Option<Value extends string = string> {
  value: Value;
  label: string;
  disabled?: boolean;
}

/** One of a few cards, each with a sentence about what it means. */
export interface DetailedChoice<Id extends string> {
  id: Id;
  label: string;
  detail: string;
  disabled?: boolean;
}

/** A value that the list doesn't offer any more stays choosable while it is in force. */
export function withCurrent(options: readonly Option[], current: string | null | undefined): Option[] {
  const missing = current && !options.some(({ value }) => value === current);
  return missing ? [...options, { value: current, label: current }] : [...options];
}
