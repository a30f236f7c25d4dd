import { LIMIT_ORDER, type SpotOrder } from '@/data/spotOrders';
import { useText } from '@/texts';
import { Tag } from '@/ui-kit/Tag/Tag';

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
