import { push } from '@/navigation';

/** Goes to the deposit page of a coin. Whom the exchange bars from deposits it gives no address there. */
export function openDeposit(coin: string, network?: string) {
  void push('/depositTabScreen', { coin, network: network ?? null });
}
