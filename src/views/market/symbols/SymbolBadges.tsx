import { type Listed, useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { Tag } from '@/ui-kit/Tag/Tag';

const PERPETUAL = 'E';

interface SymbolBadgesProps extends Listed {
  /** Where everything is new, nothing needs to say so. */
  readonly amongNew?: boolean;
}

export function SymbolBadges({ market, symbol, amongNew = false }: SymbolBadgesProps) {
  const t = useText();
  const known = useSymbol(market, symbol);
  if (!known) return null;
  const { record } = known;
  const isPerpetual = 'contractType' in record && record.contractType === PERPETUAL;
  const isNew = known.isNew && !amongNew;
  if (!isPerpetual && !isNew) return null;
  return (
    <span className="flex shrink-0 gap-1">
      {isPerpetual && <Tag>{t('trade_perpetual')}</Tag>}
      {isNew && <Tag tone="warning">NEW</Tag>}
    </span>
  );
}
