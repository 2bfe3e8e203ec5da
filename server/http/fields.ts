import { badRequest } from './refusal';

/** The fields of a call's body, JSON or form, each checked where it is read. */
export class Fields {
  constructor(readonly values: Record<string, unknown>) {}

  has(name: string): boolean {
    return this.values[name] !== undefined;
  }

  /** A text that has to be there; white space around it goes. */
  text(name: string, missing = `"${name}" is missing.`): string {
    const text = this.optionalText(name)?.trim();
    if (!text) throw badRequest(missing);
    return text;
  }

  /** The text as it was sent, or null. */
  optionalText(name: string): string | null {
    const value = this.values[name];
    if (value === undefined || value === null) return null;
    if (typeof value !== 'string') throw badRequest(`"${name}" has to be text.`);
    return value;
  }

  flag(name: string): boolean {
    const value = this.values[name];
    if (value === undefined || value === null) return false;
    if (typeof value === 'boolean') return value;
    if (value === '1' || value === 'true') return true;
    if (value === '' || value === '0' || value === 'false') return false;
    throw badRequest(`"${name}" has to be true or false.`);
  }

  /** A list of ids. A form sends them in one field, joined by commas. */
  ids(name: string): string[] {
    const value = this.values[name];
    if (value === undefined || value === null || value === '') return [];
    const list = typeof value === 'string' ? value.split(',') : value;
    if (!Array.isArray(list) || list.some((id) => typeof id !== 'string')) {
      throw badRequest(`"${name}" has to be a list of ids.`);
    }
    return [...new Set(list as string[])];
  }

  oneOf<T extends string>(name: string, values: readonly T[]): T {
    const value = this.values[name];
    const match = values.find((candidate) => candidate === value);
    if (!match) throw badRequest(`"${name}" has to be one of ${values.join(', ')}.`);
    return match;
  }

  /** A moment, brought to ISO 8601 in UTC; null when it is absent. */
  time(name: string): string | null {
    const value = this.values[name];
    if (value === undefined || value === null) return null;
    const moment = typeof value === 'string' ? Date.parse(value) : Number.NaN;
    if (Number.isNaN(moment)) throw badRequest(`"${name}" has to be a time.`);
    return new Date(moment).toISOString();
  }

  /** A record inside the body. */
  record(name: string): Fields | null {
    const value = this.values[name];
    if (value === undefined || value === null) return null;
    if (typeof value !== 'object' || Array.isArray(value)) throw badRequest(`"${name}" has to be a record.`);
    return new Fields(value as Record<string, unknown>);
  }

  records(name: string): Fields[] {
    const value = this.values[name];
    if (value === undefined || value === null) return [];
    if (!Array.isArray(value)) throw badRequest(`"${name}" has to be a list.`);
    return value.map((entry) => {
      if (typeof entry !== 'object' || entry === null) throw badRequest(`"${name}" has to hold records.`);
      return new Fields(entry as Record<string, unknown>);
    });
  }
}
