import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type AmountChange, copyActionKey, copyDetailsQuery } from '@/data/copying/copies';
import { useIsSending } from '@/data/sending';
import { COPY_AMOUNT_DECIMALS } from '@/lib/copying';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { useCopyActions } from '../useCopyActions';
import { SpotAvailable } from './SpotAvailable';
import { useLacksSpotBalance } from './useLacksSpotBalance';

const TEXT_KEYS = {
  add: { hint: 'trade_enterAddCopyAmount', confirm: 'trade_addConfirm' },
  reduce: { hint: 'trade_enterReduceCopyAmount', confirm: 'trade_reduceConfirm' },
} as const;

/** Opens a sheet to add money to a copy, or to take money out. */
export const adjustAmount = (uid: string) =>
  openSheet<void>({
    title: l10nTranslate('trade_adjustCopyAmount'),
    content: (close) => <AmountSheet uid={uid} onDone={() => close()} />,
  });

interface AmountSheetProps {
  readonly uid: string;
  readonly onDone: () => void;
}

function AmountSheet({ uid, onDone }: AmountSheetProps) {
  const t = useText();
  const [change, setChange] = useState<AmountChange>('add');
  const [amounts, setAmounts] = useState({ add: '', reduce: '' });
  const { moveMoney } = useCopyActions(uid);
  const isSending = useIsSending(copyActionKey(uid));
  const details = useQuery(copyDetailsQuery(uid));
  // Money can't be taken out while positions are open. If they fail to load, the exchange decides.
  const mayHaveOpenPositions =
    change === 'reduce' && !details.isLoadingError && details.data?.positions.length !== 0;
  const amount = amounts[change];
  const isReady = !mayHaveOpenPositions && (tryParseDecimal(amount)?.gt(0) ?? false);
  const lacksSpotBalance = useLacksSpotBalance(amount);
  const send = async () => {
    if (change === 'add' && lacksSpotBalance) return showToast(t('trade_insufficientBalance1'));
    if (await moveMoney(change, amount)) onDone();
  };
  return (
    <div className="flex flex-col gap-4">
      <TabRow<AmountChange>
        kind="segmented"
        size="small"
        className=""
        tabs={[
          { value: 'add', label: t('trade_addCopyAmount') },
          { value: 'reduce', label: t('trade_reduceCopyAmount') },
        ]}
        value={change}
        onChange={setChange}
      />
      <AmountField
        key={change}
        aria-label={t(TEXT_KEYS[change].hint)}
        placeholder={t(TEXT_KEYS[change].hint)}
        value={amount}
        onChange={(typed) => setAmounts({ ...amounts, [change]: typed })}
        decimals={COPY_AMOUNT_DECIMALS}
        unit="USDT"
        disabled={mayHaveOpenPositions}
      />
      {change === 'add' ? (
        <SpotAvailable />
      ) : (
        <LoadState compact of={details}>
          {({ settings, positions }) =>
            positions.length > 0 ? (
              <TipsBar>{t('trade_reduceHadPositionTips')}</TipsBar>
            ) : (
              <LabelledValue
                label={t('trade_canReduceAmount')}
                value={
                  settings?.subAccountBalance &&
                  `${formatDecimal(settings.subAccountBalance, COPY_AMOUNT_DECIMALS, { trimZeros: true })} USDT`
                }
              />
            )
          }
        </LoadState>
      )}
      <TwoButtonBar
        secondary={{ label: t('common_cancel'), onClick: onDone, 'data-leave-button': true }}
        primary={{
          label: t(TEXT_KEYS[change].confirm),
          loading: isSending,
          onClick: isReady ? send : undefined,
        }}
      />
    </div>
  );
}
