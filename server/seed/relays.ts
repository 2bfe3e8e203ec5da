import type { Block } from '#/core/records/blocks';
import { relaysOf } from '../integrations/relays';
import type { Space } from '../state/space';
import { insert, momentOf } from './talkScript';

const TIDES = { id: 'relay_tides', name: 'Tides', kind: 'custom' } as const;
const HARBOR_GIT = { id: 'relay_github', name: 'GitHub', kind: 'github' } as const;

/** Posts of programs among those of people and agents. */
export function seedRelays(space: Space): void {
  relaysOf(space).push(
    {
      ...TIDES,
      handle: 'tides',
      description: 'High and low water, and a poll now and then',
      takesDms: true,
      createdBy: 'member_jonas',
    },
    { ...HARBOR_GIT, handle: 'github', description: 'Pull requests of Tidetable', takesDms: false },
  );
  const at = (workdaysAgo: number, time: string) => momentOf(space.world.clock.now(), workdaysAgo, time);

  insert(space, 'room_engineering', {
    createdAt: at(2, '13:50'),
    id: 'msg_pull-429',
    body: 'Emi Tanaka merged #429: Ask for brightness again when the ticket comes to the front',
    bot: HARBOR_GIT,
    card: {
      title: 'Ask for brightness again when the ticket comes to the front',
      url: 'https://git.harbor.example/tidetable/pull/429',
      tone: 'merged',
      state: { label: 'Merged', tone: 'merged' },
      eyebrow: 'tidetable #429',
      meta: [{ text: '+38 −6', code: true }, { text: '2 files' }, { text: 'approved by Kemi' }],
    },
  });
  insert(space, 'room_general', {
    createdAt: at(0, '-3h'),
    id: 'msg_quay-visit',
    body: 'The quay is open to visitors on Friday. Who comes along?',
    bot: TIDES,
    blocks: VISIT,
    blockState: {
      visit: {
        rsvp: { member_greta: 'going', member_hugo: 'going', member_farid: 'maybe', member_luca: 'no' },
      },
      bring: { done: { soup: { by: 'member_kemi', at: at(0, '-2h40') } } },
    },
  });
}

const VISIT: Block[] = [
  { type: 'header', text: 'Friday on the quay' },
  {
    type: 'facts',
    facts: [
      { label: 'High water', value: '13:48' },
      { label: 'Boats to see', value: '4, one of them in wood' },
    ],
  },
  { type: 'rsvp', block_id: 'visit', title: 'Are you coming?', when: 'Friday, 13:00 to 15:00' },
  {
    type: 'checklist',
    block_id: 'bring',
    title: 'To bring',
    items: [
      { id: 'soup', text: 'Soup' },
      { id: 'cups', text: 'Twelve cups' },
      { id: 'yellow', text: 'Farid’s yellow jacket' },
    ],
  },
];
