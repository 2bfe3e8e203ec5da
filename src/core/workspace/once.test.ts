import { ApiError } from '#/core/server/request';
import { createOnce } from './once';

/** A server on which there is tea already. */
function createServer() {
  const there = [{ id: '0', text: 'Tea' }];
  const once = createOnce();
  const make = async (text: string, answer: 'comes' | 'is lost' | 'is no') => {
    if (answer === 'is no') throw new ApiError('No.', 400);
    const made = { id: `${there.length}`, text };
    there.push(made);
    if (answer === 'is lost') throw new ApiError('No connection.', 0);
    return made;
  };
  return {
    /** Tells the id of what was made or found. */
    send: (text: string, answer: Parameters<typeof make>[1] = 'comes', inForm = false) =>
      once({
        asked: inForm ? undefined : text,
        known: [...there],
        look: async () => there.filter((one) => one.text === text),
        make: () => make(text, answer),
      }).then(
        ({ id }) => id,
        () => null,
      ),
  };
}

const passAnHour = () => jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000);
afterEach(() => jest.restoreAllMocks());

test('what lost answers hide is found again and not made twice', async () => {
  const { send } = createServer();
  expect(await send('Tea', 'is lost')).toBeNull();
  expect(await send('Rum', 'is lost')).toBeNull();
  expect(await send('Tea')).toBe('1');
  expect(await send('Rum')).toBe('2');
  // Whoever says the same again means it.
  expect(await send('Tea')).toBe('3');

  expect(await send('Milk', 'is no')).toBeNull();
  expect(await send('Milk')).toBe('4');
});

test('much later the same is asked for once more, but not by a form that is still open', async () => {
  const { send } = createServer();
  await send('Rum', 'is lost');
  await send('Gin', 'is lost', true);
  passAnHour();
  expect(await send('Rum')).toBe('3');
  expect(await send('Gin', 'comes', true)).toBe('2');
});
