/*
 * Drives the card through its buttons and text field and checks the exact decisions that reach the
 * mocked API. The calls in that mock never settle, so a form stays busy once it has sent, and a
 * second press can be shown to add nothing. `show` renders a fresh ask inside the real provider,
 * and `pickList` takes the card away and brings it back while that provider stays mounted.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { type ReactNode, useState } from 'react';
import type { AccessSet, OwnerAsk } from '#/core/records/inbox';
import { createPlace } from '#/core/workspace/testing';
import { OwnerAsksProvider } from '../ownerAsks';
import { OwnerAskCard } from './ownerAskCard';

/**
 * The `mock` prefix is needed because Jest hoists `jest.mock` above this line and rejects other
 * outside names in its factory.
 */
const mockDecide = jest.fn(() => new Promise(() => {}));
jest.mock('../ownerAsksApi', () => ({
  // `mockDecide` is read when the API is created, not when the factory runs, which is before the
  // constant has its value.
  createOwnerAsksApi: () => ({ list: () => new Promise(() => {}), decide: mockDecide }),
}));
// mockClear drops the recorded calls but keeps the implementation, so the promise still never
// settles.
beforeEach(() => mockDecide.mockClear());

const nothing: AccessSet = { folders: [], commands: [], web: [] };

let pickList: (shown: boolean) => void;
function List({ children }: { children: ReactNode }) {
  const [shown, setShown] = useState(true);
  pickList = setShown;
  return shown && children;
}

/**
 * Gives each test its own ask id. The card keys its form by that id, so no test picks up what
 * another began.
 */
let asks = 0;

function show(access: Partial<AccessSet> = {}) {
  asks += 1;
  const ask: OwnerAsk = {
    id: `ask ${asks}`,
    kind: 'owner',
    agentId: 'scout',
    requesterId: 'greta',
    status: 'open',
    canDecide: true,
    createdAt: new Date().toISOString(),
    access: { ...nothing, ...access },
  };
  createPlace(['owner-access'], { displayName: (id) => String(id) }).show(
    <OwnerAsksProvider>
      <List>
        <OwnerAskCard ask={ask} />
      </List>
    </OwnerAsksProvider>,
  );
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const tap = (name: string) => fireEvent.press(screen.getByText(name));

test('a folder that is ticked anew may be read only, and a second press allows nothing again', () => {
  show({ folders: [{ path: '~/books', edit: true }], web: ['rates.example'] });
  // All is ticked at first, so this unticks the folder. The next tap meets a locked row, and the
  // third ticks the folder again without its change right: `edit` ends as false.
  tap('~/books');
  tap('Can change files');
  tap('~/books');
  tap('rates.example');
  press('Allow');
  press('Allow');
  const access = { ...nothing, folders: [{ path: '~/books', edit: false }] };
  expect(mockDecide.mock.calls).toEqual([[`ask ${asks}`, { action: 'allow', access, scope: 'request' }]]);
});

test('what was ruled out and typed is still so after a look at another list', () => {
  show({ folders: [{ path: '~/books', edit: true }], web: ['rates.example'] });
  tap('~/books');
  press('Reply');
  fireEvent.changeText(screen.getByLabelText('Your answer'), 'Half a thought');
  // Unmounts the card alone; what was begun has to outlive it.
  act(() => pickList(false));
  act(() => pickList(true));
  expect(screen.getByLabelText('Your answer').props.value).toBe('Half a thought');
  press('Back');
  press('Allow');
  const access = { ...nothing, web: ['rates.example'] };
  expect(mockDecide.mock.calls).toEqual([[`ask ${asks}`, { action: 'allow', access, scope: 'request' }]]);
});

test.each([
  ['a reason as far as it shows', 'x'.repeat(900), { action: 'decline', text: 'x'.repeat(500) }],
  ['no empty reason', '  ', { action: 'decline' }],
])('an answer that became a refusal sends %s', (_, text, decision) => {
  show();
  fireEvent.changeText(screen.getByLabelText('Your answer'), text);
  // The first press turns the reply into a refusal, and the second sends it, so exactly one call
  // is expected.
  press('Decline');
  press('Decline');
  expect(mockDecide.mock.calls).toEqual([[`ask ${asks}`, decision]]);
});
