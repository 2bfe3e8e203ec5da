/*
 * Tests how the store sorts relays' answers into private answers, waiting forms and open forms.
 * The store is a single value of its module, so every test works on the same lists and the cleanup
 * after each one has to empty them. The tests go through the exported functions and read the
 * outcome from shownActions.
 */
import {
  clearActionAnswers,
  closeActionForm,
  openWaitingForm,
  showActionAnswer,
  shownActions,
} from './store';

const target = (viewerId: string, messageId = 'm', roomId = 'general') => ({
  viewerId,
  messageId,
  roomId,
  relay: { id: 'tides', name: 'Tides' },
});
/**
 * The title is also the callback id, and titles() then reads the lists back by these names.
 */
const open = (title: string) => ({ open: { title, blocks: [], callback_id: title } });
const titles = () => {
  const { waiting, open } = shownActions.current();
  return { waiting: waiting.map(({ modal }) => modal.title), open: open.map(({ modal }) => modal.title) };
};

// Both steps are needed, as clearing a room leaves its open forms alone. Closing while looping
// works because each change makes a new list and the loop keeps to the old one.
afterEach(() => {
  for (const { key } of shownActions.current().open) closeActionForm(key);
  for (const room of ['general', 'random']) clearActionAnswers(room);
});

test('a form opens at once for whoever asked just now, and waits while another of theirs is open', () => {
  // Nothing is open yet, but 'later' alone is enough to make a form wait.
  expect(showActionAnswer(target('ana'), open('late'), 'later')).not.toBeNull();
  expect(showActionAnswer(target('ana'), open('first'))).toBeNull();
  const second = showActionAnswer(target('ana'), open('second'));
  // Somebody else who is signed in on this phone.
  expect(showActionAnswer(target('ben'), open('his'))).toBeNull();
  expect(titles()).toEqual({ waiting: ['late', 'second'], open: ['first', 'his'] });

  // 'first' is still open for ana in this room, so nothing may change. The fallback 0 matches no
  // form, since keys start from 1.
  openWaitingForm(second?.key ?? 0);
  expect(titles().open).toEqual(['first', 'his']);
  // Lists have the oldest first, so this closes 'first' and leaves ben's form open.
  closeActionForm(shownActions.current().open[0]?.key ?? 0);
  openWaitingForm(second?.key ?? 0);
  expect(titles()).toEqual({ waiting: ['late'], open: ['his', 'second'] });
});

test('errors reach only the open form that they are about', () => {
  showActionAnswer(target('ana'), open('form'));
  // Same person, room and relay, but another message: that is enough to keep the errors away from
  // the form.
  showActionAnswer(target('ana', 'another'), { errors: { day: 'No' } });
  expect(shownActions.current().open[0]?.errors).toEqual({});
  // 'later' only holds back new forms; errors go to an open one in either case.
  showActionAnswer(target('ana'), { errors: { day: 'No' } }, 'later');
  expect(shownActions.current().open[0]?.errors).toEqual({ day: 'No' });
});

test('leaving a room forgets its answers and waiting forms, not the open form', () => {
  // One result can carry both: the text joins the answers while the form opens at once.
  showActionAnswer(target('ana'), { private: { text: 'High' }, ...open('form') });
  showActionAnswer(target('ana'), open('waits'));
  showActionAnswer(target('ana', 'n', 'random'), { private: { text: 'Low' } });
  clearActionAnswers('general');
  expect(titles()).toEqual({ waiting: [], open: ['form'] });
  expect(shownActions.current().answers.map(({ text }) => text)).toEqual(['Low']);
});
