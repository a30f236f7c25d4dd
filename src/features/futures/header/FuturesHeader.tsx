import {
  type Contract,
  chooseFuturesQuote,
  chooseFuturesSymbol,
  FUTURES_QUOTES,
} from '@/data/futures/account';
import { type Listed, useQuoteCoins } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { SymbolBar } from '@/views/trade';
import { openMore } from './openMore';

const QUOTE_WORDS = { USDT: 'trade_usdtFutures', USDC: 'trade_usdcFutures' } as const;

function turnTo({ market, symbol }: Listed) {
  if (market === 'future') chooseFuturesSymbol(symbol);
  else go(mainLocation('spot'), { symbol });
}

/** Contracts by the coin that they are settled in, and the one that is traded. */
export function FuturesHeader({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const { symbol, quote } = contract;
  const coins = useQuoteCoins('future');
  return (
    <header className="py-1">
      <TabRow
        kind="text"
        tabs={FUTURES_QUOTES.filter((coin) => coins.includes(coin)).map((coin) => ({
          value: coin,
          label: t(QUOTE_WORDS[coin]),
        }))}
        value={quote === 'USDC' ? 'USDC' : 'USDT'}
        onChange={chooseFuturesQuote}
      />
      <div className="px-4">
        <SymbolBar
          market="future"
          symbol={symbol}
          onChoose={turnTo}
          more={{ label: t('trade_moreQuickAccess'), onClick: () => openMore(contract) }}
        />
      </div>
    </header>
  );
}
