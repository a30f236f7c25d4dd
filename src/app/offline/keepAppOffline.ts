import { isNativeShell } from '@/platform/shell';

/** Lets the app open without a network. Its native shell has all files on the phone already. */
export async function keepAppOffline(): Promise<void> {
  if (!import.meta.env.PROD || isNativeShell()) return;
  await navigator.serviceWorker?.register('/serviceWorker.js');
}
