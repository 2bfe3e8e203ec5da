/*
 * Tests the draft editor through a mounted component, and `bodyOf` and `errorsFrom` directly.
 * `Profile` publishes the hook's latest result and its own state setter in module variables.
 * `open` mounts it with a controlled `updateAgent` and returns the means to type, save, answer or
 * refuse the call, and read the fields. A test therefore decides what happens while a save is
 * still under way.
 */
import { act } from '@testing-library/react-native';
import { useState } from 'react';
import type { Member } from '#/core/records/workspace';
import { ApiError } from '#/core/server/request';
import type { WorkspaceContext } from '#/core/workspace/context';
import { agent } from '#/core/workspace/fixtures';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { forgetWritten } from '#/core/written/written';
import { type Agent, bodyOf, type Edits, errorsFrom, SAVE_GROUPS } from './draft';
import { type DraftEditor, useAgentDraft } from './useAgentDraft';

const scout = {
  ...agent('scout', { purpose: 'Research' }),
  displayName: 'Scout',
} as Agent;

/** The server's record after somebody changed it. */
function changed({ name, handle, ...agent }: Edits): Agent {
  // Each record starts from `scout` again, not from the change before it: after a change of name,
  // `changed({ purpose: 'Maps' })` is called Scout once more.
  const { displayName, handle: before } = scout;
  return {
    ...scout,
    displayName: name ?? displayName,
    handle: handle ?? before,
    agent: { ...scout.agent, ...agent },
  };
}

beforeEach(() => forgetWritten({ server: 'https://atlas.example', userId: 'ana' }));
// Puts `Date.now` back after the test that moves it.
afterEach(() => jest.restoreAllMocks());

/**
 * Assigned again on each render of `Profile`. Read it afresh after each `act`, since a copy kept
 * from before holds the old values.
 */
let draft: DraftEditor;
let show: (agent: Member) => void;

function Profile() {
  const [shown, setShown] = useState<Member>(scout);
  show = setShown;
  draft = useAgentDraft(shown as Agent, true);
  return null;
}

async function open() {
  const calls = createCalls();
  const api = calls.api('updateAgent') as unknown as WorkspaceContext['api'];
  // A record given to `upsertMember`, settled or still a promise, ends up in `Profile`'s state,
  // just as `tell` puts one there.
  await createPlace([], { api, upsertMember: async (member) => show(await member) }).show(<Profile />);
  return {
    ...calls,
    tell: (member: Member) => act(async () => show(member)),
    type: (edits: Edits) => act(async () => draft.set(edits)),
    // `void` drops what `save` returns, so `act` doesn't wait for the save. Tests can type while
    // the call is open and answer it later.
    save: () => act(async () => void draft.save('overview')),
    /** What the fields show, and which of them the bar counts. */
    state: () => {
      const { name, handle, purpose } = draft.values;
      return [name, handle, purpose, draft.dirty(SAVE_GROUPS.overview)];
    },
  };
}

// In each row, `typed` comes before the save and `typedMeanwhile` while the call is open. In
// "Typed back", Maps is sent and Research, the old value, is typed again; once the server answers
// Maps, Research differs from what is saved and so counts as an edit.
test.each<[string, typed: Edits, typedMeanwhile: Edits, answer: Edits, state: unknown[]]>([
  [
    'As the server took it',
    { name: 'Scout II ' },
    {},
    { name: 'Scout II' },
    ['Scout II', 'scout', 'Research', []],
  ],
  [
    'A handle without letters',
    { handle: ' ', purpose: 'Maps' },
    {},
    { purpose: 'Maps' },
    ['Scout', 'scout', 'Maps', []],
  ],
  [
    'Typed on',
    { purpose: 'Maps' },
    { purpose: 'Maps!' },
    { purpose: 'Maps' },
    ['Scout', 'scout', 'Maps!', ['purpose']],
  ],
  [
    'Typed back',
    { purpose: 'Maps' },
    { purpose: 'Research' },
    { purpose: 'Maps' },
    ['Scout', 'scout', 'Research', ['purpose']],
  ],
])('%s: the fields after a save', async (_, typed, typedMeanwhile, answer, state) => {
  const editor = await open();
  await editor.type(typed);
  await editor.save();
  await editor.type(typedMeanwhile);
  await editor.answer('updateAgent', changed(answer));
  expect(editor.state()).toEqual(state);
});

test('What others change shows, except where something is typed', async () => {
  const editor = await open();
  await editor.type({ purpose: 'Maps' });
  // The name has no edit and follows the server to Ranger. The purpose has one, so Maps stays and
  // Trails isn't shown.
  await editor.tell(changed({ name: 'Ranger', purpose: 'Trails' }));
  expect(editor.state()).toEqual(['Ranger', 'scout', 'Maps', ['purpose']]);
  // Once the server has what was typed, the field follows the server again.
  await editor.tell(changed({ purpose: 'Maps' }));
  // The record before this one matched the typed Maps, which ended the edit, so Rivers can show.
  await editor.tell(changed({ purpose: 'Rivers' }));
  expect(editor.state()).toEqual(['Scout', 'scout', 'Rivers', []]);
});

test('What somebody else has saved meanwhile is replaced only by a second save', async () => {
  const editor = await open();
  await editor.type({ purpose: 'Maps' });
  await editor.tell(changed({ purpose: 'Trails' }));
  await editor.save();
  // The first save made no call, because the saved purpose had gone from Research to Trails since
  // the typing began. The edit stays.
  expect(editor.open()).toEqual([]);
  expect(editor.state()).toEqual(['Scout', 'scout', 'Maps', ['purpose']]);
  // Holds the clock two seconds ahead, so that the second save comes clearly later than the first.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 2000);
  await editor.save();
  await editor.answer('updateAgent', changed({ purpose: 'Maps' }));
  expect(editor.state()).toEqual(['Scout', 'scout', 'Maps', []]);
});

test('A refused save keeps what was typed and says which field it is about, until that changes', async () => {
  const editor = await open();
  await editor.type({ handle: 'mason', purpose: 'Maps' });
  await editor.save();
  // The message names no field; the conflict status alone points to the handle. Nothing was saved,
  // so both edits still count.
  await editor.refuse('updateAgent', new ApiError('Taken', 409));
  expect(editor.state()).toEqual(['Scout', 'mason', 'Maps', ['handle', 'purpose']]);
  expect(draft.errors.handle).toBe('Another member already uses that handle.');
  await editor.type({ handle: 'mason2' });
  expect(draft.errors.handle).toBeUndefined();
  // The refusal is about the handle that was sent, not about the one typed since.
  await editor.save();
  await editor.type({ handle: 'mason3' });
  await editor.refuse('updateAgent', new ApiError('Taken', 409));
  expect(draft.errors.handle).toBeUndefined();
});

// The rows follow the order of the checks: a `handle:` prefix, a `name:` prefix, the word
// "computer" anywhere, then general. The first would read "Use use lowercase letters." if the
// doubled word weren't taken out.
test.each([
  ['handle: use lowercase letters.', { handle: 'Use lowercase letters.' }],
  ['Handle: at least 2 letters.', { handle: 'Use at least 2 letters.' }],
  ['name: too long', { name: 'Give it a name.' }],
  ["That computer isn't yours.", { computer: "That computer isn't yours." }],
  ['The workspace is paused.', { general: 'The workspace is paused.' }],
])('"%s" is about one field', (words, errors) => {
  expect(errorsFrom(new ApiError(words, 400))).toEqual(errors);
});

test('Texts are sent without the spaces around them, instructions as typed, and four questions at most', () => {
  // Trimming and dropping the empty one leaves five, and the cut at four loses "e". Cutting first
  // would leave just a, b and c.
  const starters = [' a', '', 'b ', 'c', 'd', 'e'];
  expect(bodyOf({ purpose: ' Maps ', instructions: '\nBe kind.\n', starters, gatewayId: null })).toEqual({
    purpose: 'Maps',
    instructions: '\nBe kind.\n',
    starters: ['a', 'b', 'c', 'd'],
    gatewayId: null,
  });
});
