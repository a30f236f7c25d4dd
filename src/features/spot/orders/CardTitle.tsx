import type { ReactNode } from 'react';
import { LIMIT_ORDER, type SpotOrder } from '@/data/spot';
import { formatEpochMs } from '@/lib/dates';
import { useText } from '@/texts';
import { Tag } from '@/ui-kit/Tag/Tag';
import { SymbolName } from '@/views/markets';

interface CardTitleProps {
  readonly symbol: string;
  /** In milliseconds. 0 if unknown. */
  readonly time: number;
  /** Side and type. */
  readonly tags: ReactNode;
}

/** First line on the card of an order or a trade. */
export const CardTitle = ({ symbol, time, tags }: CardTitleProps) => (
  <div className="flex flex-wrap items-center gap-1">
    <SymbolName market="spot" symbol={symbol} className="me-1 text-14" />
    <span className="flex shrink-0 gap-1">{tags}</span>
    <time dir="ltr" className="ms-auto shrink-0 text-11 text-secondary tabular-nums">
      {formatEpochMs(time)}
    </time>
  </div>
);

export const isSale = (side: string) => side === 'SELL';

export function SideTag({ side }: { readonly side: string }) {
  const t = useText();
  return (
    <Tag tone={isSale(side) ? 'fall' : 'rise'}>{t(isSale(side) ? 'trade_sell' : 'trade_buy')}</Tag>
  );
}

export function TypeTag({ type }: Pick<SpotOrder, 'type'>) {
  const t = useText();
  return <Tag>{t(type === LIMIT_ORDER ? 'trade_orderLimit' : 'trade_orderMarket')}</Tag>;
}
