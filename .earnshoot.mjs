import { readFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { ensureChromium } from './scripts/chromium.mjs';
export const PORT = process.env.PORT ?? '4236';
const LOG = '/tmp/earnspec/app.log';
export async function open({ email = 'demo@tembix.test', size = [390, 844], light = false, locale = 'zh-CN', extra = {} } = {}) {
  const browser = await chromium.launch({ executablePath: ensureChromium() });
  const ctx = await browser.newContext({ baseURL: `http://localhost:${PORT}`, viewport: { width: size[0], height: size[1] }, deviceScaleFactor: 1.5, isMobile: true, hasTouch: true, locale, serviceWorkers: 'block' });
  await ctx.addInitScript((l) => { localStorage.setItem('tembix:KP_UI_ThemeMode', l ? 'light' : 'dark'); }, light);
  const page = await ctx.newPage();
  page.on('pageerror', (e) => console.error('page error:', e.message));
  page.on('console', (l) => l.type() === 'error' && console.error('console:', l.text().slice(0, 300)));
  await page.goto('/login');
  await page.locator('#launch').waitFor({ state: 'detached' });
  const en = locale.startsWith('en');
  const known = readFileSync(LOG, 'utf8').length;
  await page.screenshot({ path: '/tmp/earnspec/login.png' });
  await page.locator('input').first().fill(email);
  await page.getByRole('button', { name: en ? 'Next' : '下一步', exact: true }).tap();
  await page.locator('input[type=password]').fill('Tembix2026!');
  await page.getByRole('button', { name: en ? /^(Log in|Sign in)$/i : '登录', exact: !en }).last().tap();
  await page.getByRole('button', { name: en ? /verif/i : '点击完成验证' }).first().tap();
  let code;
  for (let i = 0; i < 50 && !code; i++) { await page.waitForTimeout(200); code = /\b(\d{6})\b(?![\s\S]*\b\d{6}\b)/.exec(readFileSync(LOG, 'utf8').slice(known))?.[1]; }
  await page.getByRole('dialog').getByRole('textbox').first().fill(code);
  await page.waitForURL((u) => u.pathname !== '/login');
  await page.waitForTimeout(2500);
  const shot = async (name, wait = 900) => { await page.waitForTimeout(wait); await page.screenshot({ path: `/tmp/earnspec/${name}.png` }); };
  const btn = (name, exact = true) => page.getByRole('button', { name, exact }).locator('visible=true').last();
  return { browser, page, shot, btn };
}
export const sandbox = (path, body) => fetch(`http://api.localhost:${PORT}/sandbox/${path}`, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) }).then((r) => r.text());
