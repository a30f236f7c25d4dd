import { expect, test } from 'vitest';
import { installFakeShell } from './testing/fakeShell';

test('returns to portrait if the page closes before the phone has turned', async () => {
  const done = async () => {};
  const shell = installFakeShell({
    ScreenOrientation: { lock: done },
    SafeArea: { hideSystemBars: done, showSystemBars: done },
  });
  const { startOrientationPolicy } = await import('./orientation');
  const { enterLandscape, exitLandscape } = await import('./landscape');
  await startOrientationPolicy();
  void enterLandscape();
  await exitLandscape();
  expect(shell.calls).toEqual([
    ['ScreenOrientation.lock', { orientation: 'portrait' }],
    ['ScreenOrientation.lock', { orientation: 'landscape' }],
    ['SafeArea.hideSystemBars', {}],
    ['SafeArea.showSystemBars', {}],
    ['ScreenOrientation.lock', { orientation: 'portrait' }],
  ]);
});
