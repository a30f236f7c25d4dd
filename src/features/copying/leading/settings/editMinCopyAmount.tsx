import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { copyLimitsQuery } from '@/data/copying/copies';
import { leadSettingKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';

interface MinCopyAmountOptions {
  /** Decimal text in USDT; empty if not set. */
  readonly amount: string;
  /**
   * Resolves to whether the amount was saved. Otherwise the sheet stays open, so that the user can
   * correct it.
   */
  readonly onConfirm: (amount: string) => Promise<boolean>;
}

/** Opens a sheet to set the minimum amount for copying the lead trader. */
export const editMinCopyAmount = (options: MinCopyAmountOptions) =>
  openSheet<void>({
    title: l10nTranslate('trade_smartCopyMinAmount'),
    content: (close) => <MinCopyAmountSheet {...options} onDone={() => close()} />,
  });

function MinCopyAmountSheet({
  amount: savedAmount,
  onConfirm,
  onDone,
}: MinCopyAmountOptions & { readonly onDone: () => void }) {
  const t = useText();
  const [amount, setAmount] = useState(savedAmount);
  const limits = useQuery(copyLimitsQuery).data;
  const value = tryParseDecimal(amount);
  const isSettled = useHasStoppedChanging(amount);
  const maxAmount = limits?.followCapitalMax ?? null;
  const isOutOfRange =
    isSettled &&
    limits &&
    value &&
    (value.lt(limits.followCapitalMin) || (maxAmount !== null && value.gt(maxAmount)));
  const confirm = async () => {
    if (await onConfirm(amount)) onDone();
  };
  return (
    <div className="flex flex-col gap-3">
      <p className="text-12 text-secondary">
        {t('trade_onlyMoreThanXxxUserCanCopy', { num: amount || '--' })}
      </p>
      <AmountField
        aria-label={t('trade_smartCopyMinAmount')}
        placeholder={t('assets_inputMoney')}
        value={amount}
        onChange={setAmount}
        decimals={2}
        unit="USDT"
        error={
          isOutOfRange
            ? t('trade_copyPleaseEnterMinMaxAmount', {
                min: formatDecimal(limits.followCapitalMin, 2),
                max: maxAmount === null ? '--' : formatDecimal(maxAmount, 2),
              })
            : undefined
        }
      />
      <SheetFooter>
        <TwoButtonBar
          secondary={{ label: t('common_cancel'), onClick: onDone, 'data-leave-button': true }}
          primary={{
            label: t('common_confirm'),
            loading: useIsSending(leadSettingKey('minSmartFollowAmount')),
            onClick: value || amount === '' ? confirm : undefined,
          }}
        />
      </SheetFooter>
    </div>
  );
}
