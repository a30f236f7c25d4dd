import { type FuturesFund, fundSceneName } from '@/data/futures/records';
import { formatSlashedDate } from '@/lib/dates';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { useText } from '@/texts';
import { signedValueColour } from '@/ui-kit/theme/priceColours';

/** As many as the balance has: cut sooner, they wouldn't add up to it. */
const PLACES = 8;

interface FundLineProps {
  readonly fund: FuturesFund;
  /** Stands in where the exchange names none. */
  readonly usualCoin: string;
  readonly time?: string;
  /** Where the user may have hidden what they own. */
  readonly hide?: (amount: string) => string;
}

/** With its sign; "--" where it isn't known. */
export const fundAmountText = ({ amount }: FuturesFund): string =>
  amount === null ? '--' : prefixPlusSign(formatDecimal(amount, PLACES, { trimZeros: true }));

/** A movement of the futures account: what for, when, and how much. */
export function FundLine({
  fund,
  usualCoin,
  time = formatSlashedDate(fund.timeMillis),
  hide = String,
}: FundLineProps) {
  const t = useText();
  const amount = hide(fundAmountText(fund));
  return (
    <span className="flex flex-wrap items-center gap-x-3 tabular-nums">
      <span className="flex min-w-min flex-1 flex-wrap items-baseline gap-x-2 gap-y-0.5 max-[389px]:flex-col">
        <span className="font-medium text-14">{fundSceneName(fund.typeCode, fund.type, t)}</span>
        <time dir="ltr" className="whitespace-nowrap text-11 text-tertiary">
          {time}
        </time>
      </span>
      <span dir="ltr" className="ms-auto shrink-0 whitespace-nowrap text-14">
        <span className={`font-semibold ${signedValueColour(amount)}`}>{amount}</span>{' '}
        <span className="text-11 text-secondary">{fund.symbol || usualCoin || 'USDT'}</span>
      </span>
    </span>
  );
}
