import {
  contractWords,
  type Listed,
  useSymbol,
  useSymbolIcon,
  useSymbolName,
} from '@/data/markets';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { Tag } from '@/ui-kit/Tag/Tag';

/** BTC/USDT for a pair, BTCUSDT for a contract: the coin that is traded stands out. */
export function SymbolWords({ market, symbol }: Listed) {
  const { base, quote } = useSymbolName(market, symbol);
  const [coin, rest] =
    market === 'spot' ? [base, quote && `/${quote}`] : contractWords(symbol, quote);
  return (
    <>
      {coin}
      {rest && <span className="font-medium text-[0.86em] text-tertiary">{rest}</span>}
    </>
  );
}

interface SymbolNameProps extends Listed {
  /** Behind the name: "perpetual", "new". */
  readonly badges?: boolean;
  /** Where everything is new, nothing needs to say so. */
  readonly amongNew?: boolean;
  /** For the size of the text. */
  readonly className?: string;
}

export function SymbolName({
  market,
  symbol,
  badges = false,
  amongNew = false,
  className = '',
}: SymbolNameProps) {
  return (
    <span className={`flex min-w-0 items-center gap-1 ${className}`}>
      {/* One text: in parts that are laid out, it would be read out as "BTC, USDT". */}
      <ShrinkText className="font-semibold">
        <span dir="ltr">
          <SymbolWords market={market} symbol={symbol} />
        </span>
      </ShrinkText>
      {badges && <SymbolBadges market={market} symbol={symbol} amongNew={amongNew} />}
    </span>
  );
}

const PERPETUAL = 'E';

type SymbolBadgesProps = Listed & Pick<SymbolNameProps, 'amongNew'>;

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

/** The sign of the coin that is traded. */
export const SymbolIcon = ({ market, symbol, size }: Listed & { readonly size?: number }) => (
  <CoinIcon
    coin={useSymbolName(market, symbol).base}
    source={useSymbolIcon(market, symbol)}
    {...(size && { size })}
  />
);
