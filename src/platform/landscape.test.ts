import { expect, test } from 'vitest';
import { installFakeShell } from './testing/fakeShell';

test('returns to portrait if the page closes before the phone has turned', async () => {
  const done = async () => {};
  const shell = installFakeShell({
    ScreenOrientation: { lock: done },
    SafeArea: { hideSystemBars: done, showSystemBars: done },
  });
  const { startOrientationPolicy } = await import('./orientation');
  const { enterLandscape: turnSideways, exitLandscape: turnUpright } = await import('./landscape');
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
