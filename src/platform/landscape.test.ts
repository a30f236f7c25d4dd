import { expect, test } from 'vitest';
import { installFakeShell } from './testing/fakeShell';

test('a page that closes before the phone has turned leaves it upright', async () => {
  const done = async () => {};
  const shell = installFakeShell({
    ScreenOrientation: { lock: done },
    SafeArea: { hideSystemBars: done, showSystemBars: done },
  });
  const { startOrientationPolicy } = await import('./orientation');
  const { turnSideways, turnUpright } = await import('./landscape');
  await startOrientationPolicy();
  void turnSideways();
  await turnUpright();
  expect(shell.calls).toEqual([
    ['ScreenOrientation.lock', { orientation: 'portrait' }],
    ['ScreenOrientation.lock', { orientation: 'landscape' }],
    ['SafeArea.hideSystemBars', {}],
    ['SafeArea.showSystemBars', {}],
    ['ScreenOrientation.lock', { orientation: 'portrait' }],
  ]);
});
