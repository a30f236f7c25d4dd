import type { HolderCalls, WindowEvents } from './protocol';

/** Put in place by the shell that holds the window. */
interface ShellWindow {
  tembixWindow?: { call(method: string, args: string): void };
}

type Told = HolderCalls & WindowEvents;

/** Tells the holder, and through it the app. */
export function tell<Name extends keyof Told>(method: Name, args: Told[Name]) {
  const shell = (globalThis as ShellWindow).tembixWindow;
  if (shell) shell.call(method, JSON.stringify(args));
  // Only to an own page around this one.
  else parent.postMessage({ method, args }, '/');
}
