// /bench/price.html: the smallest React page that shows a live price. `start.bench.ts` compares the
// app with it.
import { useEffect, useState } from 'react';
import { createRoot } from 'react-dom/client';

function Price() {
  const [price, setPrice] = useState('');
  useEffect(() => {
    const stream = new WebSocket(`ws://api.${location.host}/spot/ws?compress=0`);
    stream.onopen = () =>
      stream.send(JSON.stringify({ event: 'sub', params: { channel: 'market_btcusdt' } }));
    stream.onmessage = ({ data }) => setPrice(JSON.parse(data).tick.close);
    return () => stream.close();
  }, []);
  return (
    <main>
      <span dir="ltr">{price}</span>
    </main>
  );
}

const root = document.getElementById('root');
if (root) createRoot(root).render(<Price />);
