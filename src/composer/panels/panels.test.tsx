/*
 * Tests the cards above the message box through the whole composer: private answers from agents,
 * and what commands answer. A fake host hands out prepared outcomes in turn, and changes to the
 * run `r1` in the workspace play the agent that finishes later. Several boxes can be opened on one
 * place, to check that they share its answers and its running command.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { Run } from '#/core/records/runs';
import { run } from '#/core/workspace/fixtures';
import { mapById } from '#/core/workspace/recordMap';
import { createPlace } from '#/core/workspace/testing';
import { Composer } from '../composer';
import { BUILTIN_COMMANDS } from '../slash/builtins';
import type { PrivateAnswer, SlashHost, SlashOutcome } from '../types';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
// The screen always counts as the one in front, and no navigator is needed around the composer.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('#/core/push/permission', () => ({ notePushMoment: () => {} }));
jest.mock('#/platform/preferences', () => ({ readText: () => null, writeText: () => {} }));

/** What is asked at a place outlives its boxes. */
let places = 0;

const context = {
  place: 'room',
  inThread: false,
  decisions: 0,
  running: 0,
  canAttach: true,
  managesChatAgent: false,
} as const;

/**
 * `runId` ties the answer to the run that `open` changes. With mode "insert" the finished text
 * goes into the box by itself; `SUMMARY` below has mode "show" and stays a card.
 */
const DRAFT: PrivateAnswer = {
  kind: 'await',
  runId: 'r1',
  title: 'Scout is drafting your reply…',
  mode: 'insert',
  done: "Scout's draft",
  insertable: false,
};
const SUMMARY: PrivateAnswer = {
  ...DRAFT,
  mode: 'show',
  title: 'Scout is summing it up…',
  done: "Scout's summary",
};

/** The first command answers `first`, the next ones answer `later`, and all others are done. */
function open(first: SlashOutcome | Promise<SlashOutcome>, boxes = ['Message'], ...later: SlashOutcome[]) {
  // A new scope for each call keeps answers and drafts of one test out of the next.
  places += 1;
  const outcomes = [first, ...later];
  const host: SlashHost = {
    commands: BUILTIN_COMMANDS,
    context,
    // Each command takes the next outcome from the list. Once the list is empty, commands are
    // simply done.
    run: async () => outcomes.shift() ?? { kind: 'done' },
    polls: null,
  };
  const onSend = jest.fn(async () => undefined);
  const place = createPlace([]);
  place.show(
    boxes.map((label) => (
      <Composer
        key={label}
        draftScope={`panels ${places}`}
        placeholder={label}
        members={{ agents: [], findPeople: () => [] }}
        canAttach
        maxBytes={null}
        slash={host}
        onSend={onSend}
        actions={{ clip: () => {}, search: () => {} }}
      />
    )),
  );
  return {
    onSend,
    // Replaces the workspace's runs with the single run `r1`, changed as given. Until this is
    // called the workspace doesn't know the run, and the card shows that the agent is at work.
    answer: (change: Partial<Run>) =>
      place.change({ state: { ...place.state(), runs: mapById([run('r1', change)]) } }),
  };
}

const written = () => screen.getByLabelText('Message').props.value;
const write = (text: string) => fireEvent.changeText(screen.getByLabelText('Message'), text);
/**
 * Takes the first button of that name, as two boxes or two cards can each have one. The async
 * `act` lets what the press started settle before the test goes on.
 */
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getAllByRole('button', { name })[0] as never));
const send = async (text: string) => {
  write(text);
  await press('Send');
};

test('a private answer on its way outlasts sent messages and other commands, and is closed by hand', async () => {
  const { answer, onSend } = open(SUMMARY);
  await send('/tldr');
  expect(written()).toBe('');
  await send('Meanwhile');
  await send('/mute');
  // The commands go to the host, so "Meanwhile" is the one message that was sent.
  expect(onSend).toHaveBeenCalledTimes(1);
  expect(screen.getByText(SUMMARY.title)).toBeTruthy();

  await answer({ status: 'succeeded', ephemeral: { result: 'All is well.' } });
  await send('Thanks');
  expect(screen.getByText("Scout's summary")).toBeTruthy();
  await press('Close');
  expect(screen.queryByText("Scout's summary")).toBeNull();
});

test('a private answer makes room for what another command answers, and can be read beside it', async () => {
  const { answer } = open(SUMMARY, ['Message'], { kind: 'help', query: '/rem' });
  await send('/tldr');
  await answer({ status: 'succeeded', ephemeral: { result: 'All is well.' } });
  expect(screen.getByText('All is well.')).toBeTruthy();
  await send('/help');
  // The help panel folds the answer to its title, with a Show button in place of the text.
  expect(screen.queryByText('All is well.')).toBeNull();
  await press('Show');
  expect(screen.getByText('All is well.')).toBeTruthy();
  expect(screen.getByText('Commands here')).toBeTruthy();
  // Both cards have a Close button. The private answer is drawn above the help panel, so the first
  // one is its own.
  await press('Close');
  expect(screen.queryByText(SUMMARY.done)).toBeNull();
});

test('a draft comes below what was typed meanwhile, once for all boxes of the place', async () => {
  const { answer } = open(DRAFT, ['Message', 'The same place']);
  await send('/draft');
  write('Hello Maya');
  await answer({ status: 'succeeded', ephemeral: { result: 'It ships on Friday.' } });
  // Both boxes see the draft arrive, but the one that takes the answer first adds the text.
  // Without that, the draft would stand there twice.
  await waitFor(() => expect(written()).toBe('Hello Maya\nIt ships on Friday.'));
  expect(screen.queryByText(DRAFT.title)).toBeNull();
});

test('a draft never becomes part of a command', async () => {
  const { answer } = open(DRAFT);
  await send('/draft');
  write('/remind me tomorrow to call');
  await answer({ status: 'succeeded', ephemeral: { result: 'It ships on Friday.' } });
  expect(written()).toBe('/remind me tomorrow to call');
  expect(screen.getByText("Scout's draft")).toBeTruthy();

  // Sending the command empties the box, and the waiting draft then goes in by itself.
  await press('Send');
  expect(written()).toBe('It ships on Friday.');
  expect(screen.queryByText("Scout's draft")).toBeNull();
});

test('a command under way is not started again where its place is opened anew', async () => {
  let refuse = (_: SlashOutcome) => {};
  const answered = new Promise<SlashOutcome>((resolve) => (refuse = resolve));
  open(answered, ['Message', 'The same place']);
  await send('/schedule tomorrow Hello');
  // The running command belongs to the place, so both boxes show it as busy and neither can start
  // it again.
  expect(screen.getAllByRole('button', { name: 'Send', busy: true, disabled: true })).toHaveLength(2);

  await act(async () => refuse({ kind: 'error', message: 'The room was closed.' }));
  expect(screen.getAllByText('The room was closed.')).toHaveLength(2);
  // Typing in one box takes the error away from both.
  fireEvent.changeText(screen.getByLabelText('The same place'), 'Hello');
  expect(screen.queryByText('The room was closed.')).toBeNull();
});

test('an answer that was declined says so', async () => {
  const { answer } = open(SUMMARY);
  await send('/tldr');
  await answer({ status: 'declined' });
  // The run brings no error text of its own, so the general sentence is shown.
  expect(screen.getByText("It couldn't finish. Try again in a moment.")).toBeTruthy();
  await press('OK');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a choice carries its command out, and leaves what was written since', async () => {
  const choose = jest.fn(async (): Promise<SlashOutcome> => ({ kind: 'done' }));
  const options = [{ id: 'run:1', label: 'Scout: deploy' }];
  open({ kind: 'pick', title: 'Approve which?', options, choose });
  await send('/approve');
  // A command that asks for a choice stays in the box until the choice is made. By then other text
  // has replaced it, and that text must survive.
  expect(written()).toBe('/approve');
  write('Well done');
  await press('Scout: deploy');
  expect(choose).toHaveBeenCalledWith('run:1');
  expect(written()).toBe('Well done');
  expect(screen.queryByText('Approve which?')).toBeNull();
});

test('an unknown command can be sent as the text that it was', async () => {
  const { onSend } = open({
    kind: 'error',
    message: 'No such command.',
    sendAsText: '/frobnicate now',
  });
  await send('/frobnicate now');
  await press('Send as text');
  // The doubled slash marks the text as a message and not a command. One slash is dropped on
  // sending, so the room gets the line as it was first typed.
  expect(written()).toBe('//frobnicate now');
  await press('Send');
  expect(onSend).toHaveBeenCalledWith({ body: '/frobnicate now', picked: [] });
});

test('help finds commands by part of a name, and starts one', async () => {
  open({ kind: 'help', query: '/rem' });
  await send('/help /rem');
  expect(screen.queryByRole('button', { name: '/todo' })).toBeNull();
  await press('/remind');
  expect(written()).toBe('/remind ');
});
