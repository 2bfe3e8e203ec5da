/*
 * Renders the names that the list hook gives and swaps the server's answer under it, to show that
 * a regained connection loads the list again.
 */
import { act } from '@testing-library/react-native';
import { Text } from 'react-native';
import { emitConnected } from '#/core/workspace/buses';
import { createPlace } from '#/core/workspace/testing';
import { useFileList } from './fileList';

function Names() {
  const { items = [] } = useFileList(null, '', { scope: 'all', category: null, sort: 'newest' });
  return <Text>{items.map(({ name }) => name).join(', ')}</Text>;
}

test('a file that went while the connection was lost goes from the list', async () => {
  let names = ['plan.pdf', 'old.pdf'];
  // Reads `names` at each call, so the next load sees the shorter list.
  const files = async () => ({ files: names.map((name) => ({ id: name, name })) });
  const screen = await createPlace([], { api: { files } as never }).show(<Names />);
  // Lets the first page arrive before its names are looked up.
  await act(async () => {});
  screen.getByText('plan.pdf, old.pdf');
  names = ['plan.pdf'];
  await act(async () => emitConnected());
  screen.getByText('plan.pdf');
});
