/** `at` is local. Without a time of day it is the day's start, and each command knows what such a day means. */
export interface ParsedWhen {
  at: Date;
  hasTime: boolean;
}

export interface WhenOptions {
  now: Date;
  /** "past" looks back from now; else times lie ahead. */
  direction?: 'past';
  /** 3/4 is the third of April. */
  dayFirst?: boolean;
}
