import { FUTURES_QUOTES, type FuturesQuote, selectFuturesQuote } from '@/data/futures/account';
import { useQuoteCoins } from '@/data/markets';
import { checkFuturesAccountOpen } from '@/navigation';
import { useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';

const QUOTE_TEXTS = { USDT: 'trade_usdtFutures', USDC: 'trade_usdcFutures' } as const;

interface FuturesSectionsProps {
  /** Quote coin of the traded contract. */
  readonly quote: string;
  readonly isCopying: boolean;
  readonly onTrading: () => void;
  readonly onCopying: () => void;
}

/** Tabs for the contracts of each quote coin, and for copy trading. */
export function FuturesSections({ quote, isCopying, onTrading, onCopying }: FuturesSectionsProps) {
  const t = useText();
  const quoteCoins = useQuoteCoins('future');
  const traded = quote === 'USDC' ? 'USDC' : 'USDT';
  const selectSection = (section: FuturesQuote | 'copying') => {
    if (section !== 'copying') {
      selectFuturesQuote(section);
      onTrading();
      // Copy trading needs a futures account. Users without one are asked to open it first.
    } else if (checkFuturesAccountOpen()) onCopying();
  };
  return (
    <TabRow<FuturesQuote | 'copying'>
      kind="text"
      tabs={[
        ...FUTURES_QUOTES.filter((coin) => quoteCoins.includes(coin)).map((coin) => ({
          value: coin,
          label: t(QUOTE_TEXTS[coin]),
        })),
        { value: 'copying', label: t('trade_copyFollow') },
      ]}
      value={isCopying ? 'copying' : traded}
      onChange={selectSection}
    />
  );
}
