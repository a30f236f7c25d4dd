import { useCoinLabel } from '@/data/assets/display';
import type { Allowance } from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { minWithdrawal } from '@/lib/withdrawals';
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showToast } from '@/ui-kit/Toast/showToast';
import { ASSET_ACTION_ICONS } from '@/views/assets';
import { chooseDepositMethod } from '@/views/deposits';
import { amountText } from './amountText';
import { RaiseLimitButton } from './RaiseLimitButton';
import type { WithdrawalAmount } from './useWithdrawalAmount';

/**
 * Returns the error message for the typed amount. If the amount is too small, the message names the
 * minimum.
 */
function problemText(
  { amount, problem, terms }: WithdrawalAmount,
  unit: string,
): string | undefined {
  if (!problem) return undefined;
  if (problem === 'moreThanPossible') {
    return l10nTranslate('assets_dwAmountExceedMaxWithdrawThisTime');
  }
  const minimum = minWithdrawal(terms);
  return minimum?.gt(toDecimalOrZero(amount))
    ? l10nTranslate('assets_withdrawAtLeast', { amount: amountText(minimum, unit) })
    : l10nTranslate('assets_dwWithdrawRemind');
}

/**
 * Decimals of the displayed balance. Smaller remainders, for example from interest or copy trading,
 * can't be withdrawn.
 */
const BALANCE_DECIMALS = 8;

interface WithdrawalAmountFieldsProps {
  coin: string;
  amountField: WithdrawalAmount;
  /** The exchange's reason for not returning the fee. Empty if it gives none. */
  refusal: string;
  /**
   * Message that names what the user has to select first, such as a network. The maximum is unknown
   * until then.
   */
  missing?: string | undefined;
}

/** Amount field, with balance and limits below it. */
export function WithdrawalAmountFields({
  coin,
  amountField,
  refusal,
  missing,
}: WithdrawalAmountFieldsProps) {
  const t = useText();
  const unit = useCoinLabel(coin);
  const { terms, balance, maxAmount, allowance } = amountField;
  const minimum = terms.minAmount && formatDecimal(terms.minAmount, undefined, { trimZeros: true });
  return (
    <div className="flex flex-col gap-3">
      <AmountField
        label={t('assets_dwWithdrawAmount')}
        placeholder={
          minimum ? t('assets_dwMinAmount', { amount: minimum }) : t('assets_inputWithdrawAmount')
        }
        value={amountField.amount}
        onChange={amountField.setAmount}
        decimals={terms.decimals}
        unit={unit}
        action={{
          label: t('assets_transferAll'),
          onClick: missing ? () => showToast(missing, 'warning') : amountField.setMaximum,
        }}
        error={
          problemText(amountField, unit) ??
          (amountField.isLate && !missing ? refusal || t('common_networkError') : undefined)
        }
      />
      <LabelledValue
        label={t('assets_dwSpotAvailableBalance')}
        value={amountText(balance, unit, BALANCE_DECIMALS)}
        trailing={
          <IconButton
            icon={ASSET_ACTION_ICONS.deposit}
            size="small"
            label={t('assets_deposit')}
            onClick={() => void chooseDepositMethod(coin)}
            className="-mx-1 text-accent"
          />
        }
      />
      <LabelledValue
        label={t('assets_dwMaxWithdrawThisTime')}
        value={amountText(maxAmount, unit)}
      />
      <LabelledValue
        label={t('assets_dw24hWithdrawLimit')}
        value={
          allowance?.unlimitedUseAmount
            ? t('assets_noLimit')
            : allowanceText(allowance, unit, terms.decimals)
        }
        trailing={allowance && <RaiseLimitButton allowance={allowance} />}
      />
    </div>
  );
}

/** Formats the daily limit as "remaining / total". */
const allowanceText = (allowance: Allowance | undefined, unit: string, decimals: number) =>
  allowance &&
  [
    amountText(allowance.canUseAmount, '', decimals).trim(),
    amountText(allowance.withdrawAmount, unit, decimals),
  ].join(' / ');
