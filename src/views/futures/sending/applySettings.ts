import type { QueryClient } from '@tanstack/react-query';
import { reloadConfigs, type SettingsChange, updateConfigs } from '@/data/futures/account';
import type { Refusal } from '@/data/sending';
import { sendAndTell } from '@/views/sending';

interface Words {
  readonly placed?: string;
  readonly onRefused?: (refusal: Refusal) => unknown;
}

/**
 * Changes how the user trades: one contract, where its symbol is given, or all. Says what came of it;
 * true when the change holds.
 */
export async function applySettings(
  client: QueryClient,
  { action, settings }: SettingsChange,
  { symbol, ...words }: Words & { readonly symbol?: string } = {},
): Promise<boolean> {
  const outcome = await sendAndTell(action, { covers: true, ...words });
  const holds = outcome?.kind === 'placed';
  if (holds) updateConfigs(client, settings, symbol);
  if (outcome) void reloadConfigs(client);
  return holds;
}
