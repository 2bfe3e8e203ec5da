/*
 * Puts system events into the seeded conversations, and next to some of them the records they
 * point to. Most helpers turn a table of short rows into insertEvent calls and use the message
 * that comes back: capability requests and follow-ups keep its id. seedEvents makes one function
 * for moments from the space's clock and hands it to each helper, so they all count from the same
 * clock. The digest at the end quotes messages, which have to be in the space by then.
 */
import type { CapabilityRequest, Followup } from '#/core/records/agents';
import type { StandInDigestItem, SystemRecord } from '#/core/records/messages';
import { requestsIn } from '../agents/capabilityRequests';
import { followupsIn } from '../agents/followups';
import type { Space } from '../state/space';
import { insertEvent, momentOf } from './talkScript';

/**
 * The time is either one of the day, as in at('08:20', 1), or a distance from now, as in
 * at('-2h46'). Rows with a distance give no day, which then counts as 0.
 */
type At = (time: string, workdaysAgo?: number) => string;

/** What happened in the conversations besides what was said: at least one of each kind. */
export function seedEvents(space: Space): void {
  const at: At = (time, workdaysAgo = 0) => momentOf(space.world.clock.now(), workdaysAgo, time);
  comingAndGoing(space, at);
  settings(space, at);
  requests(space, at);
  checkBacks(space, at);
  away(space, at);
}

function comingAndGoing(space: Space, at: At): void {
  // The body is a finished sentence and the record holds the ids, and nothing derives one from the
  // other. Whoever changes a row has to change both: "Emi and Kemi were added" goes with two
  // memberIds.
  const events: [room: string, time: string, day: number, body: string, system: SystemRecord][] = [
    ['room_general', '09:30', 18, 'Kemi joined', { event: 'person_joined', actorId: 'member_kemi' }],
    ['room_random', '09:50', 5, 'Luca left', { event: 'person_left', actorId: 'member_luca' }],
    ['room_random', '09:52', 5, 'Luca joined', { event: 'person_joined', actorId: 'member_luca' }],
    [
      'room_design',
      '11:35',
      17,
      'Emi and Kemi were added',
      { event: 'people_added', actorId: 'member_ana', memberIds: ['member_emi', 'member_kemi'] },
    ],
    [
      'room_design',
      '09:40',
      6,
      'Jonas was removed',
      { event: 'people_removed', actorId: 'member_cleo', memberIds: ['member_jonas'] },
    ],
    [
      'room_leads',
      '10:28',
      6,
      'Scout left',
      { event: 'agent_left', actorId: 'member_ana', agentId: 'agent_scout' },
    ],
    [
      'room_leads',
      '10:29',
      6,
      'Ledger joined',
      {
        event: 'agent_joined',
        actorId: 'member_luca',
        agentId: 'agent_ledger',
        scopeLabel: 'Sees messages from now on',
      },
    ],
    [
      'room_engineering',
      '14:00',
      2,
      'Proof was evaluated',
      { event: 'agent_eval', actorId: 'member_kemi', agentId: 'agent_proof', evalCases: 12 },
    ],
  ];
  for (const [room, time, day, body, system] of events) {
    insertEvent(space, room, at(time, day), body, system);
  }
}

function settings(space: Space, at: At): void {
  const { createdAt } = insertEvent(space, 'room_release', at('08:20', 1), 'Guideline updated', {
    event: 'guideline_updated',
    actorId: 'member_ana',
  });
  // The guideline takes the time of the message just inserted, so the room and its history agree.
  // Without a room or a guideline this step is skipped, though the event has been inserted.
  const guideline = space.conversations.get('room_release')?.record.guideline;
  if (guideline) guideline.updatedAt = createdAt;
  insertEvent(space, 'room_support', at('10:45', 14), 'Responder changed', {
    event: 'responder_changed',
    actorId: 'member_greta',
    agentId: 'agent_scout',
  });
  // Here agent_ana-scout is the id of a conversation, not of an agent: it stands where the other
  // calls pass a room.
  insertEvent(space, 'agent_ana-scout', at('09:04', 2), 'New conversation', {
    event: 'chat_reset',
    actorId: 'member_ana',
  });
  insertEvent(space, 'agent_ana-scout', at('15:29', 1), 'Picked up again', {
    event: 'chat_switch',
    actorId: 'member_ana',
  });
  insertEvent(
    space,
    'dm_ana-ben-agents',
    at('-2h10'),
    'Scout and Mason have agreed with each other three times. They pause until one of you writes.',
    { event: 'chat_paused' },
  );
}

/** One request of each kind; that for a program stands with the work it came from. */
function requests(space: Space, at: At): void {
  // Each request carries its own createdAt, which also dates its message. The first was asked at
  // -2h46 and allowed at -2h40, so it has a decision with a person and a time; the two open ones
  // have none.
  const asked: [room: string, run: string, body: string, request: CapabilityRequest][] = [
    [
      'room_engineering',
      'run_receipts-map',
      'Mason asks to be allowed something',
      {
        id: 'need_bundle-size',
        agentId: 'agent_mason',
        kind: 'permission',
        status: 'allowed',
        what: 'Measure how large the pages are',
        why: 'To see which of them load the map library.',
        rule: 'Bash(npm run size:*)',
        decision: 'Always allowed',
        decidedBy: 'member_ben',
        decidedAt: at('-2h40'),
        createdAt: at('-2h46'),
      },
    ],
    [
      'room_engineering',
      'run_review-431',
      'Proof was refused during its run',
      {
        id: 'need_coverage',
        agentId: 'agent_proof',
        kind: 'denials',
        status: 'open',
        why: 'It reviewed #431 without running its tests.',
        denials: [
          { tool: 'Bash', summary: 'npm run coverage -- receipts', rule: 'Bash(npm run coverage:*)' },
          { tool: 'Bash', summary: 'sudo chown -R proof coverage', rule: 'Bash(sudo chown:*)' },
        ],
        createdAt: at('15:45', 1),
      },
    ],
    [
      'room_release',
      'run_msg_norvik-done',
      'Pilot asks for permission',
      {
        id: 'need_store',
        agentId: 'agent_pilot',
        kind: 'access',
        status: 'open',
        what: 'Read the release notes folder',
        why: 'Each line gets its own notes, and they are kept outside my folder.',
        createdAt: at('-4h32'),
      },
    ],
  ];
  for (const [room, runId, body, request] of asked) {
    const { id, status, createdAt } = request;
    // The message holds only the id and a copy of the status, while the full request lives in
    // requestsIn. A later change of status has to reach both places.
    const system: SystemRecord = { event: 'capability_request', requestId: id, status };
    const message = insertEvent(space, room, createdAt, body, system);
    // Stored after the message, since its id is part of the entry. The run id ties the request to
    // the work in which it came up.
    requestsIn(space).set(id, { ...request, runId, messageId: message.id });
  }
}

function checkBacks(space: Space, at: At): void {
  // None of these is still waiting: they were due three, two and one workdays ago and ended as
  // done, cancelled and failed. Only the cancelled one has cancelledBy, and only the failed one
  // has a reason.
  const planned: Pick<Followup, 'id' | 'status' | 'dueAt' | 'note' | 'reason' | 'cancelledBy'>[] = [
    {
      id: 'followup_refunds',
      status: 'done',
      dueAt: at('09:00', 3),
      note: 'Count the refunds for the wrong day again.',
    },
    {
      id: 'followup_dogs',
      status: 'cancelled',
      dueAt: at('09:00', 2),
      note: 'Ask Gull Rock about dogs again.',
      cancelledBy: 'member_greta',
    },
    {
      id: 'followup_letters',
      status: 'failed',
      dueAt: at('12:00', 1),
      note: 'Count the letters of the morning.',
      reason: 'Its computer was offline for an hour.',
    },
  ];
  for (const one of planned) {
    const followup = {
      ...one,
      agentId: 'agent_scout',
      askedBy: 'member_greta',
      where: '#support',
      roomId: 'room_support',
    };
    // The message is dated by dueAt, so the three stand in the room on the days they were due.
    const message = insertEvent(space, 'room_support', one.dueAt, 'Scout planned to check back', {
      event: 'followup',
      followup,
    });
    // The follow-up inside the message can't have a messageId, because that id exists only once
    // the message is inserted. The stored one is a new object with the id added, so setting a
    // field on one doesn't change the other.
    followupsIn(space).set(one.id, { ...followup, messageId: message.id });
  }
}

/** Ana was in a meeting, and her agent answered for her. */
function away(space: Space, at: At): void {
  // The answer is optional: the skipped message has none, and its item gets undefined.
  const met: [message: string, where: string, outcome: string, answer?: string][] = [
    ['msg_which-bicycle', '#release-3', 'answered', 'The friendly one: it stands in her notes.'],
    ['msg_newspaper', '#general', 'skipped'],
    ['msg_school-class', '#support', 'away_note', 'Ana is in a meeting. She reads this first.'],
  ];
  // With flatMap an empty array drops a row, so a message that isn't in the space leaves no gap in
  // the digest. If none were found, the digest would still be posted, with no items.
  const items = met.flatMap(([messageId, where, outcome, answer]): StandInDigestItem[] => {
    const message = space.messages.get(messageId);
    if (!message) return [];
    // Time, asker and question come from the message itself and so can't differ from what the
    // conversation shows. A missing author becomes null.
    const { createdAt, authorMemberId = null, body, roomId, parentId } = message;
    return [
      {
        messageId,
        at: createdAt,
        askedBy: authorMemberId,
        where,
        question: body,
        answer,
        outcome,
        roomId,
        parentId,
      },
    ];
  });
  // Posted at the moment its window closes: from -1h20 to -30m, which is 50 minutes. The items
  // aren't compared with that window, so a quoted message that moves in time needs a look at both
  // ends.
  insertEvent(space, 'dm_ana-notes', at('-30m'), 'What happened while you were away', {
    event: 'stand_in_digest',
    digest: { from: at('-1h20'), to: at('-30m'), items },
  });
}
