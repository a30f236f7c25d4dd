/*
 * Turns the accounts and coin from the link into a valid starting route, waits for the account
 * data, then shows the transfer form. A user known to have neither a futures nor an earn account
 * may first get a dialog that leads to opening one or closes the page.
 */
import { useEffect, useRef } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { showOffer } from '@/ui-kit/OfferDialog/showOffer';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { ACCOUNT_OPENINGS } from '../form/accountOpenings';
import { TransferForm } from '../form/TransferForm';
import { resolveTransferRoute } from '../form/transferRoute';
import { useTransferAccounts } from '../useTransferAccounts';

interface TransferScreenProps {
  fromAccount: AccountKind;
  toAccount: AccountKind;
  coin: string;
}

/** Page for moving a coin between the user's own accounts. */
export function TransferScreen({ fromAccount, toAccount, coin }: TransferScreenProps) {
  const t = useText();
  // Worked out anew on each render. The form follows it until the user changes or enters
  // something, and keeps its own route from then on.
  const initialRoute = resolveTransferRoute(fromAccount, toAccount, coin);
  const accounts = useTransferAccounts();
  useLiveBalances('spot', 'futures');
  // isLoading must not become true again once the form is shown: the skeleton would replace the
  // form, and what the user has entered would be lost.
  const { isOpen, isLoading, isEarnOffered } = accounts;
  // Compares with false because undefined means not known yet, which mustn't trigger the offer.
  const hasOnlySpot = isOpen('futures') === false && isOpen('earn') === false;
  // If the user can open only a futures account, the form offers that itself.
  useAccountOffer(hasOnlySpot && isEarnOffered);
  return (
    <PageFrame bar={<NavigationBar title={t('assets_transfer')} />} padding="none" scroll={false}>
      {isLoading ? (
        <div className="px-4 pt-2">
          <CardListSkeleton cards={2} rows={1} className="" />
        </div>
      ) : (
        <TransferForm accounts={accounts} initialRoute={initialRoute} />
      )}
    </PageFrame>
  );
}

/** Offers once to open a futures or earn account. Closes the page if the user opens neither. */
function useAccountOffer(isNeeded: boolean) {
  const t = useText();
  const { close } = usePage();
  // A ref survives renders without causing one, so the offer isn't repeated when the effect runs
  // again for a new `t` or `close`.
  const wasOffered = useRef(false);
  useEffect(() => {
    if (!isNeeded || wasOffered.current) return;
    // Set before the dialog opens, not after its answer; otherwise a rerun in between would open a
    // second one.
    wasOffered.current = true;
    void showOffer({
      title: t('assets_transferAccountsTipsTitle'),
      message: t('assets_transferAccountsTipsContent'),
      secondaryText: t(ACCOUNT_OPENINGS.earn.label),
      primaryText: t(ACCOUNT_OPENINGS.futures.label),
      linkText: t('assets_transferAccountNotOpen'),
    }).then((choice) => {
      // Any answer other than the two buttons closes the page, as there is no second account to
      // transfer to.
      if (choice === 'secondary') ACCOUNT_OPENINGS.earn.begin();
      else if (choice === 'primary') ACCOUNT_OPENINGS.futures.begin();
      else close();
    });
  }, [isNeeded, close, t]);
}
