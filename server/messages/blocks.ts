/*
 * Handles what members do in the blocks of a message. Pressed elements and sent forms go to the
 * program of the bot that posted the message, with a toast in its place when it gives no answer.
 * Claims, votes, checks and decisions are settled here instead, by rules for each type of block.
 * What has to be remembered is kept in the message's blockState under the block's id, and changed
 * then tells the conversation.
 */
import type { ActionResult, Block, BlockElement, BlockOf, BlockState } from '#/core/records/blocks';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { writable } from '../conversations/conversations';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { programOf } from '../integrations/programs';
import { changed } from './posting';
import { readableMessage } from './routes';

/** What people do in the structured content of messages. */
export function blockRoutes(routes: Router): void {
  routes.member('POST /api/messages/:messageId/actions', (call): ActionResult => {
    const { me, fields, space } = call;
    const message = answerable(call);
    const blockId = fields.text('blockId');
    const element = elementsAt(message, blockId).find(
      ({ action_id }) => action_id === fields.text('actionId'),
    );
    const known = found(element, 'That button is gone.');
    const state = stateOf(message, blockId);
    if (!mayUse(known, state, me)) throw forbidden("You can't use that here.");
    // Use is noted before the program is asked, and mayUse read the state before that. The
    // member's id joins those under the action id, so the same member is refused next time while
    // others can still use the element.
    if (known.once) {
      state.used = { ...state.used, [known.action_id]: [...(state.used?.[known.action_id] ?? []), me.id] };
      changed(space, message);
    }
    // A single choice comes as value and several as values. Either way the program gets it under
    // the action id.
    const { value, values = value } = fields.values;
    return (
      answerOf(call, message, known.action_id, { [known.action_id]: values }) ?? {
        toast: `${posterOf(call, message)} got it.`,
      }
    );
  });

  routes.member('POST /api/messages/:messageId/submit', (call): ActionResult => {
    const message = answerable(call);
    const { fields } = call;
    const values = fields.record('values')?.values ?? {};
    const blockId = fields.optionalText('blockId');
    // With a blockId the inputs of that block are checked, and errors go back without the program
    // being asked. Without one, callbackId names the form and no inputs are looked up.
    if (blockId) {
      const block = found(blockWith(message.blocks ?? [], blockId), 'That part of the message is gone.');
      const errors = missingIn(elementsIn([block]), values);
      if (Object.keys(errors).length > 0) return { errors };
    }
    const form = blockId ?? fields.text('callbackId');
    return answerOf(call, message, form, values) ?? { toast: `Sent to ${posterOf(call, message)}.` };
  });

  routes.member('POST /api/messages/:messageId/blocks/:blockId', (call) => {
    const message = answerable(call);
    const { space, me, params, fields } = call;
    const block = found(blockWith(message.blocks ?? [], params.blockId), 'That part of the message is gone.');
    // A refusal in change throws, so nobody is told of an act that was turned down.
    change(block, stateOf(message, params.blockId), fields, me, space.now());
    changed(space, message);
  });
}

/** What the relay that posted a message makes of something done in it; undefined when it has no program. */
function answerOf(
  { space, me }: MemberCall,
  message: MessageRecord,
  id: string,
  values: Record<string, unknown>,
): ActionResult | undefined {
  // Lets a program send a further result after some milliseconds. It is pushed to the member who
  // acted and to nobody else.
  const later = (ms: number, result: ActionResult) =>
    space.world.later(ms, () => space.push({ type: 'block.answer', messageId: message.id, result }, [me.id]));
  // The id is an action id for a pressed element, and a block id or callbackId for a sent form. No
  // program, or none of its answers under that id, gives undefined, and the callers fall back on
  // their toast.
  return programOf(space, message.bot?.id)?.answers[id]?.({ space, me, message, values, later });
}

/**
 * Both checks come before anything is read from the message or changed in it. The result of
 * writable is dropped, as the call is there for what it refuses.
 */
function answerable(call: MemberCall<'messageId'>): MessageRecord {
  const { message, conversation } = readableMessage(call, call.params.messageId);
  writable(call.space, conversation.record.id, call.me);
  return message;
}

function posterOf({ space }: MemberCall<'messageId'>, message: MessageRecord): string {
  return message.bot?.name ?? space.members.get(message.authorMemberId ?? '')?.displayName ?? 'Its author';
}

/**
 * Returns the object held in the message, not a copy, so what the callers write to it stays.
 * Asking for a block without state leaves an empty entry behind.
 */
function stateOf(message: MessageRecord, blockId: string): BlockState {
  message.blockState ??= {};
  message.blockState[blockId] ??= {};
  return message.blockState[blockId];
}

/** A block has an id of its own, or one that tells its place: "b2", and "b2.0.1" in columns. */
function blockWith(blocks: Block[], id: string, place = (i: number) => `b${i}`): Block | undefined {
  for (const [i, block] of blocks.entries()) {
    // A block_id takes the place's part in the ids of what is inside as well. The second block in
    // the first column of blocks[2] is "b2.0.1", but "plan.0.1" if those columns have the block_id
    // "plan".
    const own = block.block_id ?? place(i);
    if (own === id) return block;
    const inner =
      block.type === 'columns'
        ? block.columns
            .map((column, c) => blockWith(column.blocks, id, (n) => `${own}.${c}.${n}`))
            .find(Boolean)
        : block.type === 'details'
          ? blockWith(block.blocks, id, (n) => `${own}.${n}`)
          : undefined;
    if (inner) return inner;
  }
  return undefined;
}

/** What stands in any of a message's forms goes by one id. */
function elementsAt({ blocks = [] }: MessageRecord, blockId: string): BlockElement[] {
  if (blockId === 'form') return elementsIn(blocks);
  return elementsIn([found(blockWith(blocks, blockId), 'That part of the message is gone.')]);
}

/**
 * Goes down through columns and details, so elements are found at any depth. Blocks of other types
 * without elements add nothing.
 */
function elementsIn(blocks: Block[]): BlockElement[] {
  return blocks.flatMap((block) => {
    if (block.type === 'actions') return block.elements;
    if (block.type === 'form' || block.type === 'survey') return block.fields;
    // One accessory is no list, but flatMap takes a single value as it is.
    if (block.type === 'section') return block.accessory ?? [];
    if (block.type === 'columns') return block.columns.flatMap((column) => elementsIn(column.blocks));
    return block.type === 'details' ? elementsIn(block.blocks) : [];
  });
}

/**
 * An empty list of people without owners restricts nobody. Otherwise being listed or being an
 * owner is enough. An action in spent is over for everybody, one in used only for the members
 * noted there.
 */
function mayUse({ who, action_id }: BlockElement, { spent, used }: BlockState, me: Member): boolean {
  const restricted = Boolean(who?.people?.length || who?.owners);
  const named = who?.people?.includes(me.id) || (who?.owners && me.role === 'owner');
  return (
    (!restricted || Boolean(named)) && !spent?.includes(action_id) && !used?.[action_id]?.includes(me.id)
  );
}

/**
 * Reports required inputs that were sent blank; a key absent from values isn't reported. Spaces
 * alone count as blank, while 0 and false become "0" and "false" and count as filled. An empty
 * result means that the form can go on.
 */
function missingIn(elements: BlockElement[], values: Record<string, unknown>): Record<string, string> {
  const missing = elements.filter((element) => {
    const value = values[element.action_id];
    return (
      element.action_id in values &&
      element.type === 'input' &&
      !element.optional &&
      !String(value ?? '').trim()
    );
  });
  return Object.fromEntries(missing.map(({ action_id }) => [action_id, 'Fill this in.']));
}

function change(block: Block, state: BlockState, fields: Fields, me: Member, now: string): void {
  // Type and op are matched together, so an op works only on its own type of block: "approve" on a
  // poll ends in the default. The casts below rely on that, as TypeScript can't narrow the block
  // from a joined string.
  switch (`${block.type}.${fields.text('op')}`) {
    case 'claim.claim':
      if (state.claimedBy) throw conflict('Somebody took it already.');
      state.claimedBy = { member: me.id };
      return;
    case 'rsvp.rsvp':
      // One answer is kept for each member, and a later one replaces it.
      state.rsvp = { ...state.rsvp, [me.id]: fields.oneOf('answer', ['going', 'maybe', 'no']) };
      return;
    case 'survey.answer':
      if (state.closed) throw conflict('No more answers are taken.');
      state.answers = (state.answers ?? 0) + 1;
      return;
    case 'poll.vote':
    case 'quiz.vote':
      vote(block as BlockOf<'poll' | 'quiz'>, state, fields, me.id);
      return;
    case 'checklist.check':
      check(block as BlockOf<'checklist'>, state, fields, { by: me.id, at: now });
      return;
    case 'approval.approve':
    case 'approval.reject':
      decide(block as BlockOf<'approval'>, state, fields, me.id);
      return;
    default:
      throw badRequest("That can't be done there.");
  }
}

/**
 * The options sent are the member's whole choice, not an addition to it, so an empty list takes a
 * poll vote back. Every refusal comes before the first write.
 */
function vote(block: BlockOf<'poll' | 'quiz'>, state: BlockState, fields: Fields, memberId: string): void {
  if (state.closed) throw conflict('No more votes are taken.');
  const picks = fields.values.options;
  // The test for a number is needed beside "in", which would also accept "length" on an array.
  if (!Array.isArray(picks) || picks.some((pick) => typeof pick !== 'number' || !(pick in block.options))) {
    throw badRequest('Those are no options of it.');
  }
  // Gives every option a list, also before the first vote, so that places in voters match places
  // in options.
  const voters = block.options.map((_, i) => state.voters?.[i] ?? []);
  const answered = voters.some((ids) => ids.includes(memberId));
  if (block.type === 'quiz' && answered) throw conflict('You answered already.');
  if (picks.length > 1 && !(block.type === 'poll' && block.multiple)) throw badRequest('Pick one.');
  // With voters [[a], [b], []], a picking [1] gives [[], [b, a], []] and votes [0, 2, 0]. Taking
  // the member out first keeps anyone from counting twice for an option.
  state.voters = voters.map((ids, i) => {
    const others = ids.filter((id) => id !== memberId);
    return picks.includes(i) ? [...others, memberId] : others;
  });
  state.votes = state.voters.map((ids) => ids.length);
}

function check(
  { items }: BlockOf<'checklist'>,
  state: BlockState,
  fields: Fields,
  entry: { by: string; at: string },
): void {
  const item = fields.text('item');
  if (!items.some(({ id }) => id === item)) throw badRequest('That item is gone.');
  // Until the first change the marks are those the items came with, and they are carried over as
  // empty entries. From then on state.done alone counts. If a came done, checking b gives a an
  // empty entry and b one with who and when.
  const before = state.done ?? Object.fromEntries(items.filter(({ done }) => done).map(({ id }) => [id, {}]));
  const { [item]: _, ...others } = before;
  state.done = fields.flag('done') ? { ...others, [item]: entry } : others;
}

/**
 * Without approvers anybody who may write here can decide. Each member decides once, and nobody
 * does after there is an outcome.
 */
function decide(block: BlockOf<'approval'>, state: BlockState, fields: Fields, memberId: string): void {
  const { approvers = [], required = 1, reasonRequired } = block;
  const decisions = state.decisions ?? [];
  if (approvers.length > 0 && !approvers.includes(memberId)) throw forbidden("That isn't yours to decide.");
  if (state.outcome || decisions.some(({ member }) => member === memberId))
    throw conflict('That is decided already.');
  const decision = fields.text('op') as 'approve' | 'reject';
  // A reason of spaces alone becomes undefined, so it doesn't pass where one is required.
  const reason = fields.optionalText('reason')?.trim() || undefined;
  if (decision === 'reject' && reasonRequired && !reason) throw badRequest('Say why.');
  state.decisions = [...decisions, { member: memberId, decision, reason }];
  const approved = state.decisions.filter((one) => one.decision === 'approve').length;
  // One rejection settles it at once, whatever was approved before. With required at 2, the first
  // approval leaves the outcome open and the second sets it.
  if (decision === 'reject') state.outcome = 'rejected';
  else if (approved >= required) state.outcome = 'approved';
}
