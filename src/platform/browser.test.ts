import { Linking } from 'react-native';
import { openAddress } from './browser';

const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
beforeEach(() => open.mockClear());

test.each([
  ['https://wickloft.example/a?b#c', true],
  ['HTTP://wickloft.example', true],
  ['mailto:ana@wickloft.example', true],
  ['javascript:alert(1)', false],
  [' javascript:alert(1)//https://wickloft.example', false],
  ['intent://scan/#Intent;scheme=https;end', false],
  ['file:///data/secret', false],
  ['tel:112', false],
  ['https:', false],
  ['//wickloft.example', false],
])('%s opens: %s', async (url, opens) => {
  expect(await openAddress(url)).toBe(opens);
  expect(open).toHaveBeenCalledTimes(opens ? 1 : 0);
});

test('an address that no app takes is told, not thrown', async () => {
  open.mockRejectedValueOnce(new Error('No activity'));
  expect(await openAddress('mailto:ana@wickloft.example')).toBe(false);
});
