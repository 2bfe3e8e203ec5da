import type { ActionResult, BlockModal } from '#/core/records/blocks';
import { changed } from '../messages/posting';
import type { Asked, Program } from './program';

const REPLY: BlockModal = {
  title: 'Write to the passenger',
  callback_id: 'letter',
  submit: 'Send the letter',
  blocks: [
    {
      type: 'context',
      elements: [{ type: 'text', text: 'It goes out as Tidetable, with your first name.' }],
    },
    {
      type: 'form',
      fields: [
        { type: 'input', action_id: 'to', label: 'To', placeholder: 'name@mail.example' },
        { type: 'input', action_id: 'letter', label: 'Letter', multiline: true, max: 2000 },
        { type: 'toggle', action_id: 'refund', text: 'Refund the ticket', initial: false },
      ],
    },
  ],
};

function send({ values, me }: Asked): ActionResult {
  const errors: Record<string, string> = {};
  if (!/^\S+@\S+\.\S+$/.test(String(values.to))) errors.to = "That's no mail address.";
  if (String(values.letter).trim().length < 10) errors.letter = 'Say a little more: it is a letter.';
  if (Object.keys(errors).length > 0) return { errors };
  return { toast: `Sent, signed ${me.displayName.split(' ')[0]}.` };
}

/** Brings in what passengers write, and takes the answers out. */
export const HELPDESK: Program = {
  relay: { id: 'relay_helpdesk', name: 'Helpdesk', kind: 'custom' },
  offers: [
    { id: 'similar', label: 'Who else wrote about this?' },
    { id: 'write', label: 'Write to a passenger…' },
  ],
  answers: {
    similar({ later }) {
      later(2500, {
        private: {
          text: 'Three letters since Monday say much the same:',
          blocks: [
            {
              type: 'list',
              items: [
                '**Norvik**, Monday: the ticket stayed grey in the tunnel',
                '**Saltholm**, Tuesday: no bars, no ticket',
                '**Eastquay**, today: "My screen was a cloud"',
              ],
            },
          ],
        },
      });
      return { toast: 'Looking through the letters.' };
    },
    write: () => ({ open: REPLY }),
    reply: () => ({ open: REPLY }),
    letter: send,
    history: () => ({
      private: { text: 'She wrote twice before: about the **bell** in April, and to thank Greta in May.' },
    }),
    assign: ({ space, values }) => ({
      toast: `${space.members.get(String(values.assign))?.displayName ?? 'Somebody'} has it now.`,
    }),
    more: ({ values }) =>
      values.more === 'spam'
        ? { error: "A passenger with a ticket can't be spam." }
        : { toast: 'Until tomorrow, then.' },
    close({ space, message }) {
      message.blockState = { letter: { spent: ['close', 'reply'] } };
      changed(space, message);
      return { toast: 'Closed.' };
    },
  },
};
