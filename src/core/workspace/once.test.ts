import { ApiError } from '#/core/server/request';
import { createOnce } from './once';

test('what a lost answer hides is found again and not made twice', async () => {
  const there = [{ id: 'old', text: 'Tea' }];
  let answer: 'comes' | 'is lost' | 'is no' = 'comes';
  const make = async (text: string) => {
    if (answer === 'is no') throw new ApiError('No.', 400);
    const made = { id: `${there.length}`, text };
    there.push(made);
    if (answer === 'is lost') throw new ApiError('No connection.', 0);
    return made;
  };
  const once = createOnce();
  const send = (text: string) =>
    once({
      asked: text,
      known: [...there],
      look: async () => there.filter((one) => one.text === text),
      make: () => make(text),
    }).catch(() => null);

  answer = 'is lost';
  expect(await send('Tea')).toBeNull();
  answer = 'comes';
  expect(await send('Tea')).toMatchObject({ id: '1' });
  // Whoever says the same again means it.
  expect(await send('Tea')).toMatchObject({ id: '2' });

  answer = 'is lost';
  expect(await send('Rum')).toBeNull();
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000);
  answer = 'comes';
  expect(await send('Rum')).toMatchObject({ id: '4' });

  answer = 'is no';
  expect(await send('Milk')).toBeNull();
  answer = 'comes';
  expect(await send('Milk')).toMatchObject({ id: '5' });
  expect(there).toHaveLength(6);
});
