import { useQueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { type AccountTotals, useAccountTotals, useLiveBalances } from '@/data/assets/accounts';
import { useVerificationMethods } from '@/data/security';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { deleteAccount } from '../deletion/deleteAccount';
import { bitcoinText, hasReceivedMoney } from '../deletion/newMoneyCheck';

const CONSEQUENCES = [1, 2, 3, 4, 5, 6].map(
  (number) => `mine_personalDeactivateAccountResult${number}`,
);

export function DeactivateAccountScreen() {
  const t = useText();
  const client = useQueryClient();
  const { email, mobile } = useVerificationMethods();
  const { isBusy, run } = useBusy();
  /**
   * Balance when the user ticked the box. The tick disappears if money arrives. `deleteAccount`
   * gets the balance at the time of the tap instead.
   */
  const [agreedTotals, setAgreedTotals] = useState<AccountTotals | null>(null);
  useLiveBalances('total');
  const { data, isError, refetch } = useAccountTotals();
  // Null until the balance is loaded. The user can't agree to lose an unknown amount.
  const balance = data?.totalbalance ? bitcoinText(data.totalbalance) : null;
  const isAgreed =
    agreedTotals !== null && data !== undefined && !hasReceivedMoney(data, agreedTotals);

  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      bar={<NavigationBar title={t('mine_personalDeactivateAccount')} />}
      footer={
        <div className="space-y-3">
          {isError && balance === null ? (
            <FailedState compact onRetry={refetch} />
          ) : (
            <CheckRow
              checked={isAgreed && balance !== null}
              onChange={(isTicked) => setAgreedTotals((isTicked && data) || null)}
              disabled={balance === null}
            >
              <Consent balance={balance ?? '--'} />
            </CheckRow>
          )}
          <Button
            label={t('mine_personalDeactivateAccountCheck')}
            loading={isBusy}
            onClick={
              isAgreed && balance !== null
                ? () => run(() => deleteAccount(client, data))
                : undefined
            }
          />
        </div>
      }
    >
      <div className="space-y-4 py-3 text-14">
        <p className="flex gap-3 rounded-xl bg-warning/12 p-4">
          <Icon icon={TriangleAlert} size={20} className="text-warning" />
          <span className="min-w-0 flex-1">{t('mine_securityDeactivateWarning')}</span>
        </p>
        <p className="wrap-anywhere">
          <span className="text-secondary">{t('mine_securityDeactivateAccountLabel')}: </span>
          <bdi className="font-medium">{email ?? mobile}</bdi>
        </p>
        <Card>
          <h2 className="font-medium">{t('mine_personalDeactivateAccountLabel')}</h2>
          <ul className="mt-3 list-disc space-y-2 ps-4 text-12 text-secondary">
            {CONSEQUENCES.map((consequence) => (
              <li key={consequence}>{t(consequence)}</li>
            ))}
          </ul>
        </Card>
      </div>
    </PageFrame>
  );
}

function Consent({ balance }: { readonly balance: string }) {
  const t = useText();
  // Splits the text at the balance, which is displayed in bold.
  const [before, after] = t('mine_personalDeactivateAccountCheckBoxLabel', {
    balance: '\n',
  }).split('\n');
  return (
    <>
      {before}
      <bdi className="whitespace-nowrap font-bold text-primary tabular-nums">{balance}</bdi>
      {after}
    </>
  );
}
