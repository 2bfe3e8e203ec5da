/*
 * Defines which texts make up a bio, and the order and wording in which the editor and the reader
 * show them.
 */
import type { Bio } from '#/core/records/knowledge';

export type Texts = Pick<Bio, 'responsibilities' | 'goals' | 'more'>;

interface Section {
  key: keyof Texts;
  heading: string;
  hint: string;
}

/** The parts of a bio, in their order. */
export const SECTIONS: readonly Section[] = [
  {
    key: 'responsibilities',
    heading: 'Responsibilities',
    hint: 'What you look after: areas, systems, customers, decisions people bring to you.',
  },
  {
    key: 'goals',
    heading: 'Current goals',
    hint: "What you're working towards this month or quarter.",
  },
  {
    key: 'more',
    heading: 'Anything else',
    hint: "How you like to work, when you're around. Markdown works.",
  },
];

/**
 * Also takes a whole bio or draft and copies just the three texts, so that fields such as version
 * or canEdit aren't sent along.
 */
export const textsOf = ({ responsibilities, goals, more }: Texts): Texts => ({
  responsibilities,
  goals,
  more,
});
