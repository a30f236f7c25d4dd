/*
 * Asks the user in a sheet to accept a changed withdrawal amount. The values pass unchanged from
 * the caller to the sheet's content, and the button that closes the sheet decides the result.
 * Nothing is calculated here, so the caller must pass values that agree, such as 12.5 leaving,
 * 11.5 arriving and a fee of 1.
 */
import type { Decimal } from '@/lib/decimal';
import { l10nTranslate, RichText, useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { amountText } from './amountText';

interface AmountChange {
  readonly amount: string;
  readonly arriving: Decimal;
  readonly fee: Decimal;
  /**
   * Applies to all three values, the fee included.
   */
  readonly unit: string;
}

function ChangedAmount({ amount, arriving, fee, unit }: AmountChange) {
  const t = useText();
  return (
    <div className="space-y-3 pb-2 text-14">
      <p>
        <RichText
          of="assets_tips"
          values={{ amount: <b className="tabular-nums">{amountText(amount, unit)}</b> }}
        />
      </p>
      <p className="pt-2 text-secondary">{t('assets_latesAmountTitle')}</p>
      <LabelledValue label={t('assets_dwWithdrawAmount')} value={amountText(amount, unit)} />
      <LabelledValue label={t('assets_widthdrawRealAmount')} value={amountText(arriving, unit)} />
      <LabelledValue label={t('assets_dwFee')} value={amountText(fee, unit)} />
    </div>
  );
}

/** Shows the new amount, its fee and what arrives, and returns whether the user accepts it. */
export const confirmAmountWithFee = (change: AmountChange): Promise<boolean | undefined> =>
  openSheet<boolean>({
    title: l10nTranslate('assets_changeWithdrawAmount'),
    content: () => <ChangedAmount {...change} />,
    // Cancel closes with false and confirm with true. The result can also be undefined, so only
    // true counts as consent.
    footer: (close) => (
      <TwoButtonBar
        secondary={{ label: l10nTranslate('assets_cancel'), onClick: () => close(false) }}
        primary={{ label: l10nTranslate('assets_confirm'), onClick: () => close(true) }}
      />
    ),
  });
