import { push } from '@/navigation';

/**
 * Opens the deposit page of a coin. Callers needn't check whether the user may deposit: if not, the
 * page shows the exchange's reason instead of an address.
 */
export function openDepositPage(coin: string, network?: string) {
  void push('/depositTabScreen', { coin, network: network ?? null });
}
