import { useEffect, useRef } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { showOffer } from '@/ui-kit/ActionDialog/showOffer';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { OPENINGS } from '../form/openings';
import { roadBetween } from '../form/road';
import { TransferForm } from '../form/TransferForm';
import { useTransferAccounts } from '../useTransferAccounts';

interface TransferScreenProps {
  fromAccount: AccountKind;
  toAccount: AccountKind;
  coin: string;
}

/** Moves a coin between the user's own accounts. */
export function TransferScreen({ fromAccount, toAccount, coin }: TransferScreenProps) {
  const t = useText();
  const first = roadBetween(fromAccount, toAccount, coin);
  const accounts = useTransferAccounts();
  useLiveBalances('spot', 'futures');
  const { isOpen, isLoading, isEarnOffered } = accounts;
  const hasNoOther = isOpen('futures') === false && isOpen('earn') === false;
  // Where there is a futures account to be had only, the form itself leads to it.
  useOfferOfAccounts(hasNoOther && isEarnOffered);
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
function useOfferOfAccounts(hasNoOther: boolean) {
  const t = useText();
  const { close } = usePage();
  const wasOffered = useRef(false);
  useEffect(() => {
    if (!hasNoOther || wasOffered.current) return;
    wasOffered.current = true;
    void showOffer({
      title: t('assets_transferAccountsTipsTitle'),
      message: t('assets_transferAccountsTipsContent'),
      secondaryText: t(OPENINGS.earn.label),
      primaryText: t(OPENINGS.futures.label),
      linkText: t('assets_transferAccountNotOpen'),
    }).then((answer) => {
      if (answer === 'secondary') OPENINGS.earn.begin();
      else if (answer === 'primary') OPENINGS.futures.begin();
      else close();
    });
  }, [hasNoOther, close, t]);
}
