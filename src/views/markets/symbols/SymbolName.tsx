import {
  type SymbolRef,
  splitContractSymbol,
  useSymbol,
  useSymbolCoins,
  useSymbolIcon,
} from '@/data/markets';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { Tag } from '@/ui-kit/Tag/Tag';

/** "BTC/USDT" for a pair, "BTCUSDT" for a contract, with the traded coin emphasised. */
export function SymbolText({ market, symbol }: SymbolRef) {
  const { base, quote } = useSymbolCoins(market, symbol);
  const [coin, rest] =
    market === 'spot' ? [base, quote && `/${quote}`] : splitContractSymbol(symbol, quote);
  return (
    <>
      {coin}
      {rest && <span className="font-medium text-[0.86em] text-tertiary">{rest}</span>}
    </>
  );
}

interface SymbolNameProps extends SymbolRef {
  /** Shows labels such as "Perpetual" and "NEW" after the name. */
  readonly badges?: boolean;
  /** Hides the "NEW" label, for lists that only contain new symbols. */
  readonly hidesNewBadge?: boolean;
  /** Sets the font size. */
  readonly className?: string;
}

export function SymbolName({
  market,
  symbol,
  badges = false,
  hidesNewBadge = false,
  className = '',
}: SymbolNameProps) {
  return (
    <span className={`flex min-w-0 items-center gap-1 ${className}`}>
      {/* The parts must stay inline text: as flex items, screen readers would read them as "BTC, USDT". */}
      <ShrinkText className="font-semibold">
        <span dir="ltr">
          <SymbolText market={market} symbol={symbol} />
        </span>
      </ShrinkText>
      {badges && <SymbolBadges market={market} symbol={symbol} hidesNewBadge={hidesNewBadge} />}
    </span>
  );
}

const PERPETUAL = 'E';

type SymbolBadgesProps = SymbolRef & Pick<SymbolNameProps, 'hidesNewBadge'>;

export function SymbolBadges({ market, symbol, hidesNewBadge = false }: SymbolBadgesProps) {
  const t = useText();
  const marketSymbol = useSymbol(market, symbol);
  if (!marketSymbol) return null;
  const { record } = marketSymbol;
  const isPerpetual = 'contractType' in record && record.contractType === PERPETUAL;
  const isNew = marketSymbol.isNew && !hidesNewBadge;
  if (!isPerpetual && !isNew) return null;
  return (
    <span className="flex shrink-0 gap-1">
      {isPerpetual && <Tag>{t('trade_perpetual')}</Tag>}
      {isNew && <Tag tone="warning">NEW</Tag>}
    </span>
  );
}

/** Icon of the traded coin. */
export const SymbolIcon = ({ market, symbol, size }: SymbolRef & { readonly size?: number }) => (
  <CoinIcon
    coin={useSymbolCoins(market, symbol).base}
    source={useSymbolIcon(market, symbol)}
    {...(size && { size })}
  />
);
