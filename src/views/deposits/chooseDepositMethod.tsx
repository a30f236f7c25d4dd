import { ArrowDownToLine, CreditCard, QrCode } from 'lucide-react';
import { fetchDefaultAddress } from '@/data/deposits';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { MethodList, type MethodOption } from './MethodList';
import { openDepositPage } from './openDepositPage';

type Method = 'chain' | 'user' | 'card';

const METHODS: readonly MethodOption<Method>[] = [
  ['chain', ArrowDownToLine, 'assets_dwRecordsDepositOnChain', 'assets_depositOnChainDesc'],
  ['user', QrCode, 'home_depositByQrcode', 'home_depositByQrcodeDesc'],
  ['card', CreditCard, 'assets_depositByCards', 'assets_depositByCardsDesc'],
];

/**
 * Opens the deposit page with the user's default deposit address. If they haven't set one, they
 * choose a coin first.
 */
async function openDefaultDeposit() {
  const { selected: defaultAddress, failure } = await blockPageWhile(fetchDefaultAddress());
  if (failure !== undefined) showToast(failure);
  else if (defaultAddress) openDepositPage(defaultAddress.coin, defaultAddress.network);
  else await push('/assetSearch', { selectType: 'deposit' });
}

/**
 * Lets the user choose a way to deposit, and opens its page. `onDepositSuccess` is called only
 * after a purchase.
 */
export async function chooseDepositMethod(
  coin = '',
  onDepositSuccess: (() => void) | null = null,
): Promise<void> {
  const method = await openSheet<Method>({
    title: l10nTranslate('assets_deposit'),
    content: (close) => <MethodList methods={METHODS} onChoose={close} />,
  });
  if (method === 'chain') {
    if (coin) openDepositPage(coin);
    else await openDefaultDeposit();
  }
  if (method === 'user') await push('/depositTabScreen', { initialType: 'internalTransfer', coin });
  if (method === 'card') await push('/buyCryptoScreen', { onDepositSuccess });
}
