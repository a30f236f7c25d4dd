/*
 * Leads from a withdraw button to the form in up to three steps: the choice of recipient,
 * `canProveOrTell` and the choice of a coin. Each step can end the flow, and then no form opens.
 */
import { ArrowUpFromLine, UserRound } from 'lucide-react';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { chooseCoin } from '../coins';
import { type MoneyWay, WayList } from '../deposits';
import { canProveOrTell } from './canProveOrTell';

type Way = 'internalTransfer' | 'chain';

const WAYS: readonly MoneyWay<Way>[] = [
  ['internalTransfer', UserRound, 'assets_transferToTembixUser', 'assets_transferToTembixUserDesc'],
  ['chain', ArrowUpFromLine, 'assets_withdraw', 'assets_withdrawTips'],
];

/** What every withdraw button does: the user says to whom, then goes on to the form for that. */
export async function chooseWithdrawalWay(coin = ''): Promise<void> {
  const type = await openSheet<Way>({
    title: l10nTranslate('assets_selectWithdrawMethod'),
    content: (close) => <WayList ways={WAYS} onChoose={close} />,
  });
  // Without a choice `canProveOrTell` isn't even called.
  if (!type || !(await canProveOrTell())) return;
  // A given coin, such as 'BTC', skips the coin picker.
  const chosen = coin || (await chooseCoin('withdraw'));
  if (chosen) await push('/dwWithdrawScreen', { type, coin: chosen });
}
