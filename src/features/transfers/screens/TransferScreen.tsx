import { useEffect, useRef } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import type { TransferAccount } from '@/data/transfers';
import { dispatchDeepLink, usePage } from '@/navigation';
import { useText } from '@/texts';
import { showOffer } from '@/ui-kit/ActionDialog/showOffer';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { useTransferAccounts } from '../accounts';
import { TransferForm, type TransferRoad } from '../form/TransferForm';

/** As the route names them. */
type AccountKind = 'earn' | 'spot' | 'future';

const ACCOUNT_OF: Readonly<Record<AccountKind, TransferAccount>> = {
  earn: 'earn',
  spot: 'wallet',
  future: 'contract',
};

/** A link may name one account twice. */
function roadOf({ fromAccount, toAccount, coin }: TransferScreenProps): TransferRoad {
  const [from, to] = [ACCOUNT_OF[fromAccount], ACCOUNT_OF[toAccount]];
  const other = from === 'wallet' ? 'contract' : 'wallet';
  return { from, to: to === from ? other : to, coin: coin || 'USDT' };
}

interface TransferScreenProps {
  fromAccount: AccountKind;
  toAccount: AccountKind;
  coin: string;
}

/** Moves a coin between the user's own accounts. */
export function TransferScreen(props: TransferScreenProps) {
  const t = useText();
  const first = roadOf(props);
  const accounts = useTransferAccounts();
  useLiveBalances('spot', 'futures');
  const { isOpen, isLoading } = accounts;
  useOfferOfAccounts(isOpen.contract === false && isOpen.earn === false, first.coin);
  return (
    <PageFrame bar={<NavigationBar title={t('assets_transfer')} />} padding="none" scroll={false}>
      {isLoading ? (
        <div className="px-4 pt-2">
          <CardListSkeleton cards={2} rows={1} className="" />
        </div>
      ) : (
        <TransferForm accounts={accounts} first={first} />
      )}
    </PageFrame>
  );
}

/** Who has a spot account only is told once what else there is. */
function useOfferOfAccounts(hasNoOther: boolean, coin: string) {
  const t = useText();
  const { close } = usePage();
  const wasOffered = useRef(false);
  useEffect(() => {
    if (!hasNoOther || wasOffered.current) return;
    wasOffered.current = true;
    void showOffer({
      title: t('assets_transferAccountsTipsTitle'),
      message: t('assets_transferAccountsTipsContent'),
      secondaryText: t('assets_transferAccountEarn'),
      primaryText: t('assets_transferAccountFutures'),
      linkText: t('assets_transferAccountNotOpen'),
    }).then((answer) => {
      if (answer === 'secondary') dispatchDeepLink('earn');
      else if (answer === 'primary') dispatchDeepLink(`main/futures?symbol=${coin}`);
      else close();
    });
  }, [hasNoOther, coin, close, t]);
}
