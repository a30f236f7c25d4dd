import type { HostCalls, WindowEvents } from './protocol';

/** Provided by the shell that contains the window. */
interface ShellWindow {
  tembixWindow?: { call(method: string, args: string): void };
}

type OutgoingCalls = HostCalls & WindowEvents;

/**
 * Sends a call to the host: the shell on phones, the parent page in browsers. The host passes
 * `WindowEvents` on to the app.
 */
export function callHost<Name extends keyof OutgoingCalls>(
  method: Name,
  args: OutgoingCalls[Name],
) {
  const shell = (globalThis as ShellWindow).tembixWindow;
  if (shell) shell.call(method, JSON.stringify(args));
  // Only to a parent page of the same origin.
  else parent.postMessage({ method, args }, '/');
}
