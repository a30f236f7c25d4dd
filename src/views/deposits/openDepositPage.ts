import { push } from '@/navigation';

/**
 * Opens the deposit page of a coin. Users whom the exchange has barred from deposits see no address
 * there.
 */
export function openDepositPage(coin: string, network?: string) {
  void push('/depositTabScreen', { coin, network: network ?? null });
}
