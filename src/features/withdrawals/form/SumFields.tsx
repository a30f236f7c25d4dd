/*
 * Shows the amount field with the balance, the most that can be withdrawn now and the 24-hour
 * limit below it. The state comes from the `Sum` passed in: typing and the "all" action call back
 * into it, and its terms set the decimals and the placeholder. An unknown figure appears as "--",
 * and the limit reads like "5 / 10 BTC", with the unit only after the total.
 */
import { useCoinLabel } from '@/data/assets/display';
import type { Allowance } from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { leastToWithdraw } from '@/lib/withdrawals';
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { showToast } from '@/ui-kit/Toast/showToast';
import { MONEY_ICONS } from '@/views/assets';
import { chooseDepositWay } from '@/views/deposits';
import { amountText } from './amountText';
import { RaiseLimitButton } from './RaiseLimitButton';
import type { Sum } from './useSum';

/** What is wrong with the amount, and what would do. */
function problemText({ amount, problem, terms }: Sum, unit: string): string | undefined {
  if (!problem) return undefined;
  if (problem === 'moreThanPossible') {
    return l10nTranslate('assets_dwAmountExceedMaxWithdrawThisTime');
  }
  // Every other problem ends here. With a minimum of 10, typing 4 names the minimum, while typing
  // 12 gives the general message, because the minimum can't be the reason then.
  const least = leastToWithdraw(terms);
  return least?.gt(toDecimalOrZero(amount))
    ? l10nTranslate('assets_withdrawAtLeast', { amount: amountText(least, unit) })
    : l10nTranslate('assets_dwWithdrawRemind');
}

/** What a copy or interest has left beyond them can't be withdrawn. */
const BALANCE_DECIMALS = 8;

interface SumFieldsProps {
  coin: string;
  sum: Sum;
  /** Why the exchange doesn't tell what it costs; "" where it says nothing. */
  refusal: string;
  /** What has to be chosen before anybody knows how much may leave. */
  missing?: string | undefined;
}

/** How much, and what there is and may leave. */
export function SumFields({ coin, sum, refusal, missing }: SumFieldsProps) {
  const t = useText();
  const unit = useCoinLabel(coin);
  // A problem with the typed amount takes precedence over late terms. Lateness is reported only
  // when nothing is left to choose, since without a network there is nothing to wait for; the
  // refusal then comes before the general network error. For the same reason "all" shows what is
  // missing instead of filling in an amount.
  const { terms, balance, most, allowance } = sum;
  // Used for the placeholder only. The error message takes its minimum from `leastToWithdraw`,
  // which is given the whole terms.
  const least = terms.least && formatDecimal(terms.least, undefined, { trimZeros: true });
  return (
    <div className="flex flex-col gap-3">
      <AmountField
        label={t('assets_dwWithdrawAmount')}
        placeholder={
          least ? t('assets_dwMinAmount', { amount: least }) : t('assets_inputWithdrawAmount')
        }
        value={sum.amount}
        onChange={sum.type}
        decimals={terms.decimals}
        unit={unit}
        action={{
          label: t('common_all'),
          onClick: missing ? () => showToast(missing, 'warning') : sum.typeAll,
        }}
        error={
          problemText(sum, unit) ??
          (sum.isLate && !missing ? refusal || t('common_networkError') : undefined)
        }
      />
      <LabelFigure
        label={t('assets_dwSpotAvailableBalance')}
        value={amountText(balance, unit, BALANCE_DECIMALS)}
        trailing={
          <IconButton
            icon={MONEY_ICONS.deposit}
            size="small"
            label={t('assets_deposit')}
            onClick={() => void chooseDepositWay(coin)}
            className="-mx-1 text-accent"
          />
        }
      />
      <LabelFigure label={t('assets_dwMaxWithdrawThisTime')} value={amountText(most, unit)} />
      <LabelFigure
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

/** "What is left / the whole". */
const allowanceText = (allowance: Allowance | undefined, unit: string, places: number) =>
  allowance &&
  [
    amountText(allowance.canUseAmount, '', places).trim(),
    amountText(allowance.withdrawAmount, unit, places),
  ].join(' / ');
