import { createRoot } from 'react-dom/client';
import { startMarkets, turnoverOf, useMarketList, useTicker } from '@/data/markets';
import { formatCompact } from '@/lib/numbers';
import { restoreDomain } from '@/net/domains';
import { buildConfig, installConfig } from '@/platform/config';
import { initSecureStore } from '@/platform/secureStorage';
import { initKvStore } from '@/platform/storage';

/** As many as a phone has room for. */
const ROWS_IN_VIEW = 14;
const QUERY = { market: 'spot', quote: 'USDT' } as const;

function Row({ symbol }: { readonly symbol: string }) {
  const price = useTicker('spot', symbol, (ticker) => ticker?.close);
  const change = useTicker('spot', symbol, (ticker) => ticker?.rose);
  const turnover = useTicker('spot', symbol, (ticker) =>
    formatCompact(turnoverOf({ market: 'spot', symbol }, ticker), 2),
  );
  return (
    <li>
      {symbol} {price} {change} % {turnover}
    </li>
  );
}

/** The data of a market list in its barest form. */
function List() {
  const { symbols } = useMarketList(QUERY);
  return (
    <ol aria-label={`${symbols.length} symbols`}>
      {symbols.slice(0, ROWS_IN_VIEW).map((symbol) => (
        <Row key={symbol} symbol={symbol} />
      ))}
    </ol>
  );
}

installConfig(buildConfig());
await Promise.all([initKvStore(), initSecureStore()]);
restoreDomain();
startMarkets();
createRoot(document.getElementById('root') ?? document.body).render(<List />);
