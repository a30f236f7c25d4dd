/*
 * Shows the funding rate of a contract as a percentage next to a countdown, under a label that
 * explains the fee when tapped. The rate comes from the ticker and the schedule from the
 * contract's record, so either can be missing and show dashes while the other is displayed.
 */
import type { Contract } from '@/data/futures/account';
import { useFullTicker } from '@/data/markets';
import { formatCountdownHms } from '@/lib/dates';
import { tryParseDecimal } from '@/lib/decimal';
import { nextFundingTime } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { useServerTime } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/**
 * Applies to the percentage, not to the raw rate: 0.000123456 becomes 0.0123456 and is cut to
 * 0.01234%.
 */
const RATE_DECIMALS = 5;

/** Rate that one side pays to the other at the next funding, and the time until then. */
export function FundingRate({ contract: { symbol, record } }: { readonly contract: Contract }) {
  const t = useText();
  const now = useServerTime();
  // Live tickers omit the rate if it is 0.
  const rate = tryParseDecimal(
    useFullTicker(
      'future',
      symbol,
      (ticker) => ticker?.fundingRateLast || (ticker?.isLive ? '0' : undefined),
    ),
  );
  const { capitalStartTime, capitalFrequency } = record;
  // The same `now` finds the next funding and is later subtracted from it, so the countdown never
  // mixes two clock readings.
  const nextFunding = nextFundingTime(capitalStartTime, capitalFrequency, now);
  // Used in both the label and the explanation, so an unknown interval shows dashes in both.
  const hours = capitalFrequency ?? '--';
  const explain = () =>
    showTip({
      title: l10nTranslate('trade_reminder'),
      message: l10nTranslate('trade_fundingFeeDesc', { hour: hours }),
      confirmText: l10nTranslate('trade_oK'),
    });
  // A parsed rate is an object, so a rate of zero still counts as present and is shown as a
  // percentage.
  return (
    <div className="flex min-w-0 flex-col text-10 text-tertiary">
      <DottedUnderlineText onClick={explain}>
        {`${t('trade_fundingRate')}/${hours}H`}
      </DottedUnderlineText>
      <span dir="ltr" className="flex min-w-0 text-11 text-secondary tabular-nums">
        <ShrinkText>
          {rate ? `${formatDecimal(rate.times(100), RATE_DECIMALS, { mode: 'floor' })}%` : '--'}
          {' / '}
          {nextFunding === null ? '--' : formatCountdownHms(nextFunding - now)}
        </ShrinkText>
      </span>
    </div>
  );
}
