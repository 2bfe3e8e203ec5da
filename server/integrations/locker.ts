import type { Program } from './program';

const PHONES = [
  'The drawer phone: Emi, until Friday',
  'The old Pixel: in the locker',
  'The one with the crack: Kemi',
];

/** Knows who has which of the team's test phones. */
export const LOCKER: Program = {
  relay: { id: 'relay_locker', name: 'Locker', kind: 'custom' },
  rooms: ['room_engineering', 'room_design', 'room_release'],
  commands: [
    {
      id: 'command_phones',
      name: 'phones',
      description: 'Who has which of the test phones',
      usage: '[model]',
      run({ text }) {
        const found = PHONES.filter((phone) => phone.toLowerCase().includes(text.toLowerCase()));
        return { private: true, text: found.join('. ') || `There is no “${text}” in the locker.` };
      },
    },
  ],
  answers: {
    borrow({ values }) {
      const errors: Record<string, string> = {};
      if (!values.phone) errors.phone = 'Which one?';
      if (!/^\d{4}-\d\d-\d\d$/.test(String(values.day))) errors.day = 'Write it like 2027-03-12.';
      if (!/^\d\d?:\d\d$/.test(String(values.hour))) errors.hour = 'Write it like 9:30.';
      return Object.keys(errors).length > 0
        ? { errors }
        : { toast: 'It’s yours. The locker opens at that time.' };
    },
    quiet: ({ values }) => ({
      toast: values.quiet === 'true' ? 'No more reminders.' : 'I’ll remind you again.',
    }),
    state: () => ({ toast: 'Thanks, the next one will know.' }),
  },
};
