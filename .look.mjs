import { chromium } from 'playwright-core';
import { findChromium } from './scripts/chromium.mjs';
const browser = await chromium.launch({ executablePath: findChromium() || undefined });
const context = await browser.newContext({ viewport: { width: 280, height: 240 }, deviceScaleFactor: 2 });
const texts = Object.fromEntries(['offline','settings','previous','next','one','several','fold','unfold','close'].map((n) => [n, n === 'offline' ? '连接中断，价格已停止更新' : n]));
const shots = [];
async function show(isDark, ground, opacity, mode = 'normal', more = {}) {
  const page = await context.newPage();
  page.on('pageerror', (e) => console.log(String(e)));
  await page.addInitScript(() => { window.tembixWindow = { call() {} }; });
  await page.goto('http://localhost:4683/window.html');
  await page.evaluate(([isDark, ground, opacity, mode, texts, more]) => {
    document.documentElement.style.background = ground;
    const [rise, fall] = ['#00C383', '#F65353'];
    const symbols = [['BTCUSDT','spot','BTC'],['1000SHIBUSDT','future','1000SHIB'],['ETHUSDT','future','ETH'],['SOLUSDT','spot','SOL']].map(([symbol, type, base], order) => ({ symbol, type, base, quote: 'USDT', order, isPinned: false }));
    const candles = Array.from({ length: 36 }, (_, i) => { const o = 100 + 8 * Math.sin(i / 4), c = 100 + 8 * Math.sin((i + 1) / 4); return { open: c, close: o, high: Math.max(o, c) + 1, low: Math.min(o, c) - 1, timestamp: i }; });
    receiveCall({ method: 'start', args: { opacity, itemsPerPage: 3, mode, symbols: more.marketCard ? symbols.slice(0, 1) : symbols, addText: '添加', texts, isRightToLeft: false, isDark, riseColor: rise, fallColor: fall, ...(more.marketCard && { candles, timeLabel: '15分' }), ...more } });
    receiveCall({ method: 'batchUpdateTickers', args: { data: [
      { symbol: 'BTCUSDT', type: 'spot', price: '83,603.61', fiatValue: '¥594,420.12', rose: '+0.12%', priceColor: rise, roseColor: rise },
      { symbol: '1000SHIBUSDT', type: 'future', price: '0.00001234567', fiatValue: '¥0.000087', rose: '-12.11%', priceColor: fall, roseColor: fall }] } });
    if (more.off) receiveCall({ method: 'updateConnection', args: { isLive: false } });
  }, [isDark, ground, opacity, mode, texts, more]);
  await page.waitForTimeout(400);
  shots.push((await page.screenshot()).toString('base64'));
  await page.close();
}
for (const isDark of [true, false]) for (const ground of ['#fff', '#000']) for (const o of [0, 0.2, 0.5]) await show(isDark, ground, o);
await show(true, '#fff', 0.2, 'normal', { off: true });
await show(true, '#fff', 0.08, 'mini', { marketCard: true });
await show(true, '#000', 0.08, 'mini', { marketCard: true });
await show(true, '#fff', 0.2, 'edge');
await show(true, '#fff', 0.2, 'mini');
await show(true, '#fff', 0.2, 'normal', { symbols: [] });
const sheet = await browser.newPage({ viewport: { width: 1140, height: 1250 }, deviceScaleFactor: 1.3 });
await sheet.setContent(`<body style="margin:0;background:#808;display:flex;flex-wrap:wrap;gap:4px">${shots.map((s) => `<img width=280 src="data:image/png;base64,${s}">`).join('')}`);
await sheet.screenshot({ path: '/tmp/fw-look.png' });
await browser.close();
