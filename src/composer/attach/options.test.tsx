/*
 * Checks how `Options` opens the phone's file picker, with the picker mocked so that it always
 * fails.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { pickDocuments } from '#/platform/pickers';
import { ToastProvider } from '#/ui/toast';
import { Options } from './options';

jest.mock('#/platform/pickers', () => ({ pickDocuments: jest.fn() }));

test('a picker opens once, learns the limit, and says when it can bring nothing', async () => {
  jest.mocked(pickDocuments).mockRejectedValue(new Error("That file isn't on this phone."));
  const nothing = () => {};
  render(
    <ToastProvider>
      <Options
        canAttach
        maxBytes={1000}
        left={10}
        onClose={nothing}
        onPick={nothing}
        onWorkspaceFiles={nothing}
      />
    </ToastProvider>,
  );
  const files = screen.getByRole('button', { name: /Files on this phone/ });
  fireEvent.press(files);
  // The second press comes before the first call's rejection is handled, so it must not open
  // another picker. The single recorded call at the end proves that, and that `maxBytes` is passed
  // on.
  fireEvent.press(files);
  expect(await screen.findByText("That file isn't on this phone.")).toBeTruthy();
  expect(jest.mocked(pickDocuments).mock.calls).toEqual([[{ several: true, maxBytes: 1000 }]]);
});
