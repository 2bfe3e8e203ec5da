/*
 * Draws the app with React Native's own renderer into views kept in memory, against a test server,
 * and waits until given words can be read there. The setup depends on its order: the mocks are
 * lifted and the modules put in place first, and only then are React, the router and the renderer
 * required. One drawn app serves all the tests, which navigate in it and return to home. What the
 * console says meanwhile is gathered in a shared list, which has to be empty after each test.
 */
import { request } from 'node:http';
import { resolve } from 'node:path';
import { text } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import { format } from 'node:util';
import { WebSocket } from 'ws';
import { type Caller, startTestServer, type TestServer } from '../../server/testing';
import { installModules } from './modules';
import { measures, renderer, tell, words } from './views';

/**
 * The journeys see the browser's half of the app. Here every screen is drawn by the phone's: its half of our code and of
 * the libraries, and React Native's own renderer. Only what Android itself does is stood in for.
 */
const SCREENS = [
  ['/activity', 'Mark all read'],
  ['/agents', 'Handed to you'],
  ['/you', 'Set a status'],
  ['/room/room_general', 'Everything that everybody should know'],
  ['/room/dm_ana-ben', 'stale timetable'],
  ['/thread/msg_general-2?room=room_general', 'in #general · 2 replies'],
  ['/person/member_ben', 'Message Ben'],
  ['/agent/agent_scout', 'Use in room'],
  ['/relay/relay_tides', 'Message Tides'],
  ['/members', '12 people in Harbor Studio'],
  ['/bots', 'Your other tools, in your rooms'],
  ['/computers', 'Your computers'],
  ['/work', 'Assigned to me'],
  ['/todos/task_group-tickets', 'TIDE-28'],
  ['/projects/project_servers', 'Quieter servers'],
  ['/files', 'you can open in Harbor Studio'],
  ['/meetings', 'Schedule a huddle'],
  ['/schedule-huddle', 'Step 1 of 2'],
  ['/knowledge', 'Review due'],
  ['/knowledge/page_release', 'How we release'],
  ['/knowledge/bio/member_ana', 'Responsibilities'],
  ['/apps', 'Duty roster'],
  ['/apps/app_roster', 'Opening Duty roster'],
  ['/automations', 'Sales of yesterday'],
  ['/automations/automation_sales', 'Open the room'],
  ['/connections', 'Set up once, granted to agents'],
  ['/feeds', 'Followed in rooms'],
  ['/github', 'harbor-studio-bot'],
  ['/usage', 'Last month'],
  ['/audit', 'The whole workspace'],
  ['/api-tokens', 'For scripts and the command line'],
  ['/workspace-settings', 'Change logo'],
  ['/archived', 'Read-only until restored'],
  ['/invite', 'HARB-2468'],
  ['/join', 'I have a code'],
  ['/profile', 'Change photo'],
  ['/notifications', 'Tell me about'],
  ['/app-icon', 'Monogram'],
  ['/viewer', 'Nothing to show.'],
] as const;

const NATIVE = 'react-native/Libraries';

jest.setTimeout(180_000);

/**
 * The splice in afterEach empties this even when the test fails, so no complaint is carried over.
 * Those from the setup count against the first test.
 */
const complaints: string[] = [];
let server: TestServer;
let ana: Caller;
let ben: Caller;
/**
 * Only the type is taken here. Importing the module itself would load it before the mocks are
 * lifted.
 */
let router: typeof import('expo-router').router;
let draw: (element: unknown) => void;

beforeAll(async () => {
  Object.assign(globalThis, { fetch: call, WebSocket });
  server = await startTestServer();
  [ana, ben] = await Promise.all([server.signIn('ana'), server.signIn('ben')]);
  const { user } = (await ana.get('/api/me')).body;

  useOwnPieces();
  installModules({
    NativeDOMCxx: measures,
    ExpoSecureStore: {
      // The key isn't looked at: whatever is asked for, the answer is Ana's account, already
      // signed in.
      getValueWithKeySync: () =>
        JSON.stringify({
          accounts: [
            { server: server.url, token: ana.token, userId: user.id, name: user.name, email: user.email },
          ],
          active: { server: server.url, workspaceId: ana.workspaceId },
          pendingServer: null,
        }),
    },
  });
  Object.assign(console, { error: complain, warn: complain });
  // React Native's log box would only repeat what the console tells.
  require('react-native').LogBox.addException = () => {};

  const { createElement } = require('react');
  const expoRouter = require('expo-router');
  const { requireContext } = require('expo-router/build/testing-library/context-stubs');
  const { renderElement } = require(`${NATIVE}/ReactNative/RendererImplementation`);
  router = expoRouter.router;
  draw = (element) => renderElement({ element, rootTag: 1 });
  // The folder is found from the working directory, so the tests have to be started in the
  // project's own.
  draw(createElement(expoRouter.ExpoRoot, { context: requireContext(resolve('src/routes')) }));
  await shown('Needs your OK');
});

afterAll(async () => {
  // Takes the app off the root, and leaves it a moment to clean up before its server closes.
  draw(null);
  await wait(50);
  await server.close();
});

afterEach(async () => {
  // What goes wrong may do so after the first frame, or when the screen is left.
  await wait(50);
  // Words on the screens below count as shown too, so a screen left open could satisfy the next
  // test.
  router.dismissTo('/home');
  await wait(20);
  expect(complaints.splice(0)).toEqual([]);
});

test.each(SCREENS)('%s', async (address, sentence) => {
  router.navigate(address);
  await shown(sentence);
});

test('messages go out and come in', async () => {
  router.navigate('/room/room_random');
  // The event has to carry the text itself, as these views keep no input of their own.
  await told('Message #random', 'topChange', { text: 'Is there soup?', eventCount: 1 });
  await told('Send. Hold to schedule', 'topClick');
  await shown('Is there soup?');
  // Ben posts past the app, so his words can only show once the app has heard of them from the
  // server.
  await ben.post('/api/rooms/room_random/messages', { body: 'Two pots of it.' });
  await shown('Two pots of it.');
});

test('a task is changed in a sheet', async () => {
  router.navigate('/todos/task_group-tickets');
  await told('Priority: Normal', 'topClick');
  await told('High', 'topClick');
  // This tap checks the change: it fails unless a view is now called “Priority: High”.
  await told('Priority: High', 'topClick');
});

const shown = (sentence: string) => until(() => words().includes(sentence), `“${sentence}” doesn't show.`);

/**
 * Looking and sending are one step: tell answers true on the first try that finds the view, so the
 * event goes out once.
 */
const told = (name: string, event: string, details?: object) =>
  until(() => tell(name, event, details), `There is no “${name}”.`);

async function until(done: () => boolean, otherwise: string): Promise<void> {
  // Counts tries, not time: a first run is busy with translating the app and its libraries.
  for (let patience = 400; !done(); patience--) {
    // Counting from 400 to 0 makes 401 looks with 400 waits of 25 ms between them, about ten
    // seconds at least. That is well below the 180 that a test may take.
    if (patience === 0) throw new Error([otherwise, ...complaints, words()].join('\n\n'));
    await wait(25);
  }
}

function complain(...said: unknown[]): void {
  const lines = format(...said).split('\n');
  // Drops the stack's lines from libraries, so that the app's own stand out. A complaint of
  // nothing else becomes an empty text, but still counts.
  const complaint = lines.filter((line) => !/node_modules|<anonymous>/.test(line)).join('\n');
  // The list complains about the height of its rows, which is made up here.
  if (!complaint.startsWith('[legend-list]')) complaints.push(complaint);
}

/** React Native and the libraries are drawn by themselves, not by what stands in for them in other tests. */
function useOwnPieces(): void {
  for (const piece of [
    'Components/ActivityIndicator/ActivityIndicator',
    'Components/RefreshControl/RefreshControl',
    'Components/ScrollView/ScrollView',
    'Components/TextInput/TextInput',
    'Components/View/View',
    'Components/View/ViewNativeComponent',
    'Image/Image',
    'Modal/Modal',
    'NativeComponent/NativeComponentRegistry',
    'Text/Text',
  ]) {
    jest.unmock(`${NATIVE}/${piece}`);
  }
  jest.unmock('expo-audio');
  jest.unmock('expo-modules-core');
  jest.unmock('react-native-keyboard-controller');
  jest.unmock('react-native-safe-area-context');
  jest.unmock('react-native-webview');
  jest.resetModules();
  // The renderer takes its native side from this global while it loads, so it has to be there
  // before the first require. Without the second one, React could complain of updates outside of
  // act.
  Object.assign(globalThis, { nativeFabricUIManager: renderer, IS_REACT_ACT_ENVIRONMENT: false });
  process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

  // Looked up at each use, because installModules resets the modules once more. A registry
  // required right here would be one that the drawn components don't share.
  const registry = () => require(`${NATIVE}/NativeComponent/NativeComponentRegistry`);
  jest.doMock(`${NATIVE}/ReactNative/requireNativeComponent`, () => ({
    __esModule: true,
    default: (name: string) => registry().get(name, () => ({ uiViewClassName: name })),
  }));
}

/** As much of `fetch` as the app needs, by Node's own means: the phone's own lives in Android. */
function call(
  url: string,
  { method, headers, body }: { method?: string; headers?: object; body?: string } = {},
) {
  // As with fetch, a status such as 404 is an answer, and only a failed request rejects. The text
  // is read from the stream, so it can be had once.
  return new Promise((settle, reject) => {
    request(url, { method, headers: { ...headers } }, (answer) =>
      settle({ status: answer.statusCode, text: () => text(answer) }),
    )
      .on('error', reject)
      .end(body);
  });
}
