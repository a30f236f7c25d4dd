import { ArrowDownToLine, CreditCard, QrCode } from 'lucide-react';
import { fetchDefaultAddress } from '@/data/deposits';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openDeposit } from './openDeposit';
import { type MoneyWay, WayList } from './WayList';

type Way = 'chain' | 'user' | 'card';

const WAYS: readonly MoneyWay<Way>[] = [
  ['chain', ArrowDownToLine, 'assets_dwRecordsDepositOnChain', 'assets_depositOnChainDesc'],
  ['user', QrCode, 'home_depositByQrcode', 'home_depositByQrcodeDesc'],
  ['card', CreditCard, 'assets_depositByCards', 'assets_depositByCardsDesc'],
];

/** To the coin and network on which the user is usually paid; without them the user chooses. */
async function openUsualDeposit() {
  const { chosen, failure } = await whileLoading(fetchDefaultAddress());
  if (failure !== undefined) showToast(failure);
  else if (chosen) openDeposit(chosen.coin, chosen.network);
  else await push('/assetSearch', { selectType: 'deposit' });
}

/**
 * What every deposit button does: the user says how, then goes on to the page for that. Of a purchase
 * `onDepositSuccess` hears.
 */
export async function chooseDepositWay(
  coin = '',
  onDepositSuccess: (() => void) | null = null,
): Promise<void> {
  const way = await openSheet<Way>({
    title: l10nTranslate('assets_deposit'),
    content: (close) => <WayList ways={WAYS} onChoose={close} />,
  });
  if (way === 'chain') {
    if (coin) openDeposit(coin);
    else await openUsualDeposit();
  }
  if (way === 'user') await push('/depositTabScreen', { initialType: 'internalTransfer', coin });
  if (way === 'card') await push('/buyCryptoScreen', { onDepositSuccess });
}
