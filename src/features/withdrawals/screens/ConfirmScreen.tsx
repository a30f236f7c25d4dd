import { useQuery, useQueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import {
  type AddressVerdict,
  addressCheckQuery,
  payeeCheckQuery,
  reloadAddressBook,
} from '@/data/addressBook';
import { useCoin } from '@/data/markets';
import { isOffered, networksQuery } from '@/data/networks';
import { openPayments } from '@/data/records/payments';
import { hasLeft, type Refusal, useSendingPhase } from '@/data/sending';
import { isLockedCode } from '@/data/withdrawals';
import { formatDecimal } from '@/lib/numbers';
import { type PageArguments, replace, usePage } from '@/navigation';
import { reasonOf } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { tellGravely } from '@/views/sending';
import { useReloadWithdrawals } from '@/views/withdrawals';
import { findObjection } from '../confirm/findObjection';
import { isStillPossible } from '../confirm/isStillPossible';
import { AddressRows, PayeeRows } from '../confirm/rows';
import { NOT_SAVED, SavingFields } from '../confirm/SavingFields';
import {
  type SavingChoices,
  type SentWithdrawal,
  sendWithdrawal,
  withdrawalKey,
} from '../confirm/sendWithdrawal';
import { findWithdrawal } from '../confirm/withdrawal.lookUp';
import { resultOf } from '../result/resultOf';
import { targetOf, type Withdrawal } from '../Withdrawal';

/** What the exchange offers to keep of this target. */
function useVerdict(withdrawal: Withdrawal) {
  const isToAddress = withdrawal.kind === 'chain';
  const address = useQuery({
    ...addressCheckQuery(
      isToAddress ? targetOf(withdrawal) : { networkLabel: '', address: '', memo: '' },
    ),
    enabled: isToAddress,
  });
  const payee = useQuery({
    ...payeeCheckQuery(
      isToAddress ? { kind: 'uid', account: '', dialCode: '' } : withdrawal.contact,
    ),
    enabled: !isToAddress,
  });
  const { data } = isToAddress ? address : payee;
  return data?.isAccepted ? data.verdict : null;
}

/** It may have closed since the form, or turn out not to be this coin's. */
function useIsNetworkClosed(withdrawal: Withdrawal): boolean {
  const isToAddress = withdrawal.kind === 'chain';
  const { data } = useQuery({
    ...networksQuery('withdraw', withdrawal.coin),
    enabled: isToAddress,
  });
  return isToAddress && data !== undefined && !isOffered(withdrawal.network, data, 'withdraw');
}

const warn = (message: string) =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message,
    confirmText: l10nTranslate('assets_gotIt'),
  });

/** Sends once, and goes on as soon as it is certain; back to the form with what can't leave as it is. */
function useSend(withdrawal: Withdrawal, verdict: AddressVerdict | null) {
  const client = useQueryClient();
  const reload = useReloadWithdrawals();
  const { close } = usePage<'/dwWithdrawConfirmScreen'>();
  const { isBusy, run } = useBusy();
  const [sent, setSent] = useState<SentWithdrawal | null>(null);
  const phase = useSendingPhase(withdrawalKey(withdrawal.coin));

  async function send(choices: SavingChoices) {
    const isHere = watchPlace();
    async function tellWhy(refusal: Refusal) {
      const reason = reasonOf(refusal);
      // Elsewhere it has to say what it is about.
      if (!isHere()) await tellGravely({ find: findWithdrawal(withdrawal) }, reason);
      // The form says itself that the account is frozen, and whom to ask.
      else if (reason && !isLockedCode(refusal.code)) await warn(reason);
    }
    let told: Promise<void> | undefined;
    const tellRefusal = (refusal: Refusal) => (told ??= tellWhy(refusal));
    const outcome = await sendWithdrawal(withdrawal, {
      tellRefusal,
      choices,
      verdict,
      findObjection: () => findObjection(withdrawal, client),
      isStillPossible: () => isStillPossible(withdrawal, client),
    });
    if (!outcome) return;
    setSent(outcome);
    reload();
    if (outcome.kind === 'refused') {
      await tellRefusal(outcome);
      return close();
    }
    // What hasn't left has changed nothing there.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') reloadAddressBook(client);
    if (outcome.kind !== 'placed') return;
    if (isHere()) {
      return void replace('/dwWithdrawSuccessScreen', resultOf(withdrawal, outcome));
    }
    // Whoever comes back must not be offered the same once more, nor by the form.
    close('mayHaveLeft');
  }
  const isInDoubt = sent?.kind === 'unknown';
  return {
    isInDoubt,
    isSearching: phase === 'searching',
    isBusy: isBusy || phase !== undefined,
    send: (choices: SavingChoices) => void run(() => send(choices)),
  };
}

type ConfirmScreenProps = PageArguments<'/dwWithdrawConfirmScreen'>;

/** The last look at where, to whom and how much: nothing that leaves comes back. */
export function ConfirmScreen({ withdrawal }: ConfirmScreenProps) {
  const t = useText();
  const { coin, amount, fee, decimals } = withdrawal;
  const info = useCoin(coin);
  const unit = info?.showName || coin;
  const verdict = useVerdict(withdrawal);
  const [choices, setChoices] = useState(NOT_SAVED);
  const { send, isBusy, isSearching, isInDoubt } = useSend(withdrawal, verdict);
  const { close } = usePage<'/dwWithdrawConfirmScreen'>();
  /** Where it may have left the form must not offer the same once more; else it keeps what was typed. */
  const leave = () => close(isInDoubt || hasLeft(withdrawalKey(coin)) ? 'mayHaveLeft' : undefined);
  // There from the tap on, below the sheet for codes.
  useBackHandler(isBusy || isInDoubt, leave);
  const isToAddress = withdrawal.kind === 'chain';
  const isClosed = useIsNetworkClosed(withdrawal);
  const openRecords = () => openPayments('withdraw', withdrawal.kind);
  const figure = (value: string) =>
    `${formatDecimal(value, undefined, { trimZeros: true })} ${unit}`;

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_dwConfirmOrder')}
          onBack={isBusy || isInDoubt ? leave : undefined}
        />
      }
      footer={
        isInDoubt ? (
          <Button label={t('assets_dwViewHistory')} onClick={openRecords} />
        ) : (
          <>
            <p role="status" className="text-center text-12 text-warning not-empty:pb-3">
              {isSearching && t('sending_searching')}
            </p>
            <Button
              label={t('assets_confirm')}
              loading={isBusy}
              onClick={
                isClosed
                  ? undefined
                  : () =>
                      send({
                        ...choices,
                        save: verdict?.showAddAddress ? choices.save === true : null,
                      })
              }
            />
          </>
        )
      }
    >
      <div className="flex flex-col gap-4 pt-3 pb-2">
        <TipsBar>
          {t(isToAddress ? 'assets_dwAddressWarning' : 'assets_qrcodeWithdrawWarnings')}
        </TipsBar>
        <header className="flex flex-col items-center gap-2 pt-4 pb-2 text-center">
          {isToAddress ? (
            <CoinIcon coin={coin} source={info?.icon} size={48} />
          ) : (
            <>
              <Avatar source={withdrawal.avatarUrl} name={withdrawal.nickname} size={56} />
              <bdi className="wrap-anywhere max-w-full font-medium text-16">
                {withdrawal.nickname || withdrawal.uid || withdrawal.contact.account}
              </bdi>
            </>
          )}
          <p className="text-12 text-secondary">{t('assets_dwActualArrival')}</p>
          <ShrinkText className="max-w-full font-bold text-28 tabular-nums">
            <bdi>{figure(amount)}</bdi>
          </ShrinkText>
        </header>
        <Card className="space-y-4 p-4">
          {isToAddress ? (
            <AddressRows withdrawal={withdrawal} isClosed={isClosed} />
          ) : (
            <PayeeRows payment={withdrawal} />
          )}
          <LabelFigure label={t('assets_coin')} value={unit} />
          <LabelFigure
            label={t('assets_dwActualArrival')}
            value={isToAddress ? `${formatDecimal(amount, decimals)} ${unit}` : figure(amount)}
          />
          <LabelFigure label={t('assets_dwFee')} value={figure(fee)} />
        </Card>
        {verdict && <SavingFields verdict={verdict} choices={choices} onChange={setChoices} />}
      </div>
    </PageFrame>
  );
}
