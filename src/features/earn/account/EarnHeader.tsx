/*
 * Shows the header of the earn account from a single balance query. The totals go to
 * `AccountHeader` as they are, while yesterday's income is converted to the user's currency, given
 * a sign and then masked if amounts are hidden.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { balanceQueries } from '@/data/assets/accounts';
import { useAmountMask, useAmountsHidden, useFiatValue } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { useText } from '@/texts';
import { AccountHeader, gainColour } from '@/views/assets';

const DECIMALS = 8;

interface EarnHeaderProps {
  readonly title: string;
  readonly actions?: ReactNode;
}

/** Total value of the user's earn products, and yesterday's earnings. */
export function EarnHeader({ title, actions }: EarnHeaderProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  // Needed in addition to the mask, because the colour alone would still reveal a gain or a loss.
  const isHidden = useAmountsHidden();
  const { data: summary } = useQuery(balanceQueries.earn);
  // Undefined until the summary has loaded. It then counts as zero for the sign, so no plus
  // appears; an income of 1.5 with a known rate gets one.
  const income = summary?.yesterdayIncome;
  const worth = useFiatValue(income, 'USDT', DECIMALS);
  // Without an exchange rate, `useFiatValue` returns "--", which needs no sign.
  const sign = toDecimalOrZero(income).gt(0) && worth !== '--' ? '+' : '';
  return (
    <AccountHeader
      title={title}
      usdt={summary?.totalAssetInUsdt}
      btc={summary?.totalAssetInBtc}
      actions={actions}
    >
      <p className="flex flex-wrap items-center gap-x-1.5 text-12 text-secondary">
        {t('assets_yesterdayEarnings')}
        <bdi className={`font-medium tabular-nums ${isHidden ? '' : gainColour(income)}`}>
          {maskAmount(`${sign}${worth}`)}
        </bdi>
      </p>
    </AccountHeader>
  );
}
