import { open } from './.earnshoot.mjs';
const { browser, page, shot, btn } = await open();
await btn('资产').tap();
await shot('a1', 2500);
try { await page.getByRole('button', { name: '立即体验' }).tap({ timeout: 3000 }); } catch { await page.getByRole('tab', { name: '理财' }).tap(); }
await shot('a2', 2000);
await page.getByRole('tab', { name: '定期' }).tap(); await shot('a3');
await page.getByRole('tab', { name: '热门产品' }).tap(); await shot('a4');
await btn('申购').tap(); await shot('b1', 2000);
await page.getByRole('button', { name: '申购', exact: true }).locator('visible=true').first().tap(); await shot('c1', 1800);
await browser.close();
