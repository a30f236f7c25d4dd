import type { QueryClient } from '@tanstack/react-query';
import { reloadConfigs, type SettingsChange, updateConfigs } from '@/data/futures/account';
import type { Refusal } from '@/data/sending';
import { sendAndTell, type Telling } from '@/views/sending';

interface Options {
  /** Where only one contract is meant. */
  readonly symbol?: string;
  /** False for what follows another change by itself. */
  readonly isTap?: boolean;
  readonly placed?: string;
  readonly onRefused?: (refusal: Refusal, telling: Telling) => unknown;
}

/**
 * Changes how the user trades: one contract, where its symbol is given, or all. Says what came of it;
 * true when the change holds.
 */
export async function applySettings(
  client: QueryClient,
  { action, settings }: SettingsChange,
  { symbol, isTap = true, ...words }: Options = {},
): Promise<boolean> {
  const outcome = await sendAndTell({ ...action, isTap }, words);
  const holds = outcome?.kind === 'placed';
  if (holds) updateConfigs(client, settings, symbol);
  else if (outcome) void reloadConfigs(client, { late: true });
  return holds;
}
