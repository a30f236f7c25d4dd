import type { QueryClient } from '@tanstack/react-query';
import { reloadConfigs, type SettingsChange, updateCachedConfigs } from '@/data/futures/account';
import type { Refusal } from '@/data/sending';
import { type OutcomeReporter, sendAndShowOutcome } from '@/views/sending';

interface Options {
  /** Set if the change applies to a single contract. */
  readonly symbol?: string;
  /** False if the change isn't started by a tap, but automatically follows another change. */
  readonly isTap?: boolean;
  readonly placed?: string;
  readonly onRefused?: (refusal: Refusal, reporter: OutcomeReporter) => unknown;
}

/**
 * Changes trading settings, for a single contract if `symbol` is set. Tells the user the outcome,
 * and returns whether the change was made.
 */
export async function applySettings(
  client: QueryClient,
  { action, settings }: SettingsChange,
  { symbol, isTap = true, ...messages }: Options = {},
): Promise<boolean> {
  const outcome = await sendAndShowOutcome({ ...action, isTap }, messages);
  const isApplied = outcome?.kind === 'placed';
  if (isApplied) updateCachedConfigs(client, settings, symbol);
  else if (outcome) void reloadConfigs(client, { discardPending: true });
  return isApplied;
}
