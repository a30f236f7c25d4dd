import { expect, test, vi } from 'vitest';
import { watchBackButton } from './backButton';
import { installFakeShell } from './testing/fakeShell';

test('exits the app only when nothing in it handles the back button', async () => {
  const shell = installFakeShell({ App: { exitApp: () => {} } });
  const onPress = vi.fn().mockReturnValueOnce(false).mockReturnValue(true);
  await watchBackButton(onPress);
  shell.emit('App', 'backButton', { canGoBack: true });
  expect(shell.calls).toEqual([]);
  shell.emit('App', 'backButton', { canGoBack: false });
  await vi.waitFor(() => expect(shell.calls).toEqual([['App.exitApp', undefined]]));
});
