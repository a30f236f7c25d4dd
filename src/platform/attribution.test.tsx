import { expect, test, vi } from 'vitest';
import { startAttribution } from './attribution';
import { installFakeShell } from './testing/fakeShell';

function moveApp(place: 'foreground' | 'background') {
  Object.defineProperty(document, 'hidden', {
    value: place === 'background',
    configurable: true,
  });
  document.dispatchEvent(new Event('visibilitychange'));
}

test('reports the length of each foreground session once, in whole seconds', async () => {
  const shell = installFakeShell({
    AppsFlyerPlugin: { initSDK: () => ({}), startSDK: () => ({}), logEvent: () => ({}) },
  });
  await startAttribution({ developerKey: 'key', debug: false, manualStart: true });
  vi.useFakeTimers();
  moveApp('background');
  moveApp('foreground');
  vi.advanceTimersByTime(90_700);
  moveApp('background');
  vi.advanceTimersByTime(5_000);
  moveApp('background');
  vi.useRealTimers();
  await vi.waitFor(() => {
    const reported = shell.calls.filter(([name]) => name === 'AppsFlyerPlugin.logEvent');
    expect(reported.map(([, event]) => event)).toEqual([
      { eventName: 'session_duration', eventValue: { duration_seconds: 0 } },
      { eventName: 'session_duration', eventValue: { duration_seconds: 90 } },
    ]);
  });
});
