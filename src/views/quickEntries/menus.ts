import { loadAllTexts } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';

/** They are more than the buttons for them, and come when somebody wants them: a late one opens over nothing else. */
async function openMenu<T>(load: () => Promise<T>, open: (menu: T) => Promise<void>) {
  const isHere = watchPlace();
  const [menu] = await Promise.all([load(), loadAllTexts()]);
  if (isHere()) await open(menu);
}

export const chooseDeposit = (coin?: string) =>
  openMenu(
    () => import('@/views/deposits'),
    ({ chooseDepositWay }) => chooseDepositWay(coin),
  );

export const chooseWithdrawal = (coin?: string) =>
  openMenu(
    () => import('@/views/withdrawals'),
    ({ chooseWithdrawalWay }) => chooseWithdrawalWay(coin),
  );
