import { chooseFuturesQuote, FUTURES_QUOTES, type FuturesQuote } from '@/data/futures/account';
import { useQuoteCoins } from '@/data/markets';
import { checkFuturesAccountOpen } from '@/navigation';
import { useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';

const QUOTE_WORDS = { USDT: 'trade_usdtFutures', USDC: 'trade_usdcFutures' } as const;

interface FuturesSectionsProps {
  /** Of the contract that is traded. */
  readonly quote: string;
  readonly isCopying: boolean;
  readonly onTrading: () => void;
  readonly onCopying: () => void;
}

/** Contracts by the coin that they are settled in, and the trades of others. */
export function FuturesSections({ quote, isCopying, onTrading, onCopying }: FuturesSectionsProps) {
  const t = useText();
  const coins = useQuoteCoins('future');
  const traded = quote === 'USDC' ? 'USDC' : 'USDT';
  const turnTo = (section: FuturesQuote | 'copying') => {
    if (section !== 'copying') {
      chooseFuturesQuote(section);
      onTrading();
      // Copies are futures: whoever has no account for them opens one first.
    } else if (checkFuturesAccountOpen()) onCopying();
  };
  return (
    <TabRow<FuturesQuote | 'copying'>
      kind="text"
      tabs={[
        ...FUTURES_QUOTES.filter((coin) => coins.includes(coin)).map((coin) => ({
          value: coin,
          label: t(QUOTE_WORDS[coin]),
        })),
        { value: 'copying', label: t('trade_copyFollow') },
      ]}
      value={isCopying ? 'copying' : traded}
      onChange={turnTo}
    />
  );
}
