import { ArrowUpFromLine, UserRound } from 'lucide-react';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { chooseCoin } from '../coins';
import { MethodList, type MethodOption } from '../deposits';
import { ensureHasVerificationMethod } from './ensureHasVerificationMethod';

type Method = 'internalTransfer' | 'chain';

const METHODS: readonly MethodOption<Method>[] = [
  ['internalTransfer', UserRound, 'assets_transferToTembixUser', 'assets_transferToTembixUserDesc'],
  ['chain', ArrowUpFromLine, 'assets_withdraw', 'assets_withdrawTips'],
];

/**
 * Lets the user choose between another user and an external address as the recipient, and opens the
 * form for that. Without `coin`, the user also has to select one.
 */
export async function chooseWithdrawalMethod(coin = ''): Promise<void> {
  const type = await openSheet<Method>({
    title: l10nTranslate('assets_selectWithdrawMethod'),
    content: (close) => <MethodList methods={METHODS} onChoose={close} />,
  });
  if (!type || !(await ensureHasVerificationMethod())) return;
  const selectedCoin = coin || (await chooseCoin('withdraw'));
  if (selectedCoin) await push('/dwWithdrawScreen', { type, coin: selectedCoin });
}
