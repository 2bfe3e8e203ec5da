/*
 * Puts three proposals before the team: a change to the refunds page, a text of its own about the
 * clock change, and one whose body is taken from a chat message. The first and the last are built
 * from records already in the space, so those pages and messages have to be seeded earlier. If
 * either is absent, its proposal is left out and the others are still made.
 */
import { currentOf, pagesIn } from '../../knowledge/pages';
import { propose } from '../../knowledge/proposals';
import type { Space } from '../../state/space';
import { momentOf } from '../talkScript';

/** What agents and people would like to write, and somebody has to decide. */
export function seedProposals(space: Space): void {
  const at = (workdaysAgo: number, time: string) => momentOf(space.world.clock.now(), workdaysAgo, time);
  const refunds = pagesIn(space).get('page_refunds');
  if (refunds) {
    const { title, body, version } = currentOf(refunds);
    // The new section goes in by replacing the heading with itself and the text before it. Should
    // the page lose the heading “## Bought twice?”, replace finds nothing and the proposal carries
    // the page's body unchanged. baseVersion comes from the same read as the body, so the two
    // belong together.
    propose(space, {
      id: 'proposal_refunds',
      pageId: 'page_refunds',
      title,
      body: body.replace(
        '## Bought twice?',
        `## Bought the wrong day?

Move the ticket to the right one. It costs nothing, and 94 people asked for it last month.

## Bought twice?`,
      ),
      summary:
        'Nearly half of all refunds are for the wrong day. Moving the ticket is quicker for everybody.',
      agentId: 'agent_scout',
      requestedBy: 'member_greta',
      baseVersion: version,
      createdAt: at(0, '-2h05'),
    });
  }
  propose(space, {
    id: 'proposal_clocks',
    title: 'The night of the clock change',
    body: `On that night the 02:30 boat leaves **twice**, an hour apart.

- Times are stored in UTC, and only shown in local time.
- A test that builds a time from local hours fails once a year.

See [#412](https://git.harbor.example/tidetable/pull/412).`,
    summary: 'Ben asked me to keep what we found out, so that nobody looks for it again in spring.',
    agentId: 'agent_mason',
    requestedBy: 'member_ben',
    roomId: 'room_engineering',
    createdAt: at(1, '11:30'),
  });
  // The body, room and source id are read from the message itself, so rewording it in its script
  // changes the proposal too. Its id must stay msg_qr-dims.
  const message = space.messages.get('msg_qr-dims');
  if (message) {
    propose(space, {
      id: 'proposal_dim-codes',
      title: 'Dim QR codes on old phones',
      body: message.body,
      requestedBy: 'member_emi',
      sourceMessageId: message.id,
      roomId: message.roomId,
      createdAt: at(2, '11:05'),
    });
  }
}
