/*
 * Lists a symbol's latest trades with time, price and quantity. The trades and the symbol's
 * details come from two hooks, and the table waits for both, since the details supply the units in
 * the header and the precision and multiplier for each row.
 */
import { type Deal, type SymbolRef, useLatestDeals, useSymbol } from '@/data/markets';
import { formatDate } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { TableSkeleton } from '@/ui-kit/Skeleton/TableSkeleton';

const MAX_ROWS = 40;
/**
 * Shared by header and rows to keep them aligned: the second cell is centred, the last one sits at
 * the end. A fourth cell would break both the grid and this alignment.
 */
const COLUMNS = 'grid grid-cols-3 items-center *:last:text-end *:nth-2:text-center';

/** Latest trades, newest first. */
export function DealsList({ market, symbol }: SymbolRef) {
  const t = useText();
  const deals = useLatestDeals(market, symbol);
  const marketSymbol = useSymbol(market, symbol);
  // Missing data means still loading and shows the skeleton; an empty list is a real answer and
  // gets the empty state below. The order matters, as `deals.length` needs a list.
  if (!deals || !marketSymbol) return <TableSkeleton rows={8} />;
  if (deals.length === 0) return <EmptyState className="py-12" />;
  return (
    <div className="pt-1 pb-4">
      <div className={`${COLUMNS} h-8 text-11 text-tertiary`}>
        <span>{t('market_time')}</span>
        <span>{`${t('market_price')} (${marketSymbol.quote})`}</span>
        <span>{`${t('market_quantity')} (${marketSymbol.base})`}</span>
      </div>
      <ol dir="ltr" className="text-12 tabular-nums">
        {deals.slice(0, MAX_ROWS).map((deal) => (
          <DealRow
            key={deal.id}
            deal={deal}
            pricePrecision={marketSymbol.pricePrecision}
            quantityPrecision={marketSymbol.quantityPrecision}
            multiplier={marketSymbol.multiplier}
          />
        ))}
      </ol>
    </div>
  );
}

interface DealRowProps {
  readonly deal: Deal;
  readonly pricePrecision: number | undefined;
  readonly quantityPrecision: number;
  readonly multiplier: string;
}

/**
 * The quantity is multiplied before it is rounded for display: 5 with a multiplier of '0.01'
 * becomes 0.05. The colour follows `isBuy`, not a comparison with the previous price.
 */
const DealRow = ({ deal, pricePrecision, quantityPrecision, multiplier }: DealRowProps) => (
  <li className={`${COLUMNS} h-6`}>
    <span className="text-secondary">{formatDate(deal.time, 'HH:mm:ss')}</span>
    <span className={deal.isBuy ? 'text-rise' : 'text-fall'}>
      {formatDecimal(deal.price, pricePrecision)}
    </span>
    <span>
      {formatDecimal(toDecimalOrZero(deal.quantity).times(multiplier), quantityPrecision)}
    </span>
  </li>
);
