import { expect, test } from 'vitest';
import { openPhone } from './support/openPhone';
import { button, firstPrice, mainTab } from './support/pageElements';
import { tapAssistant } from './support/tapAssistant';

const CACHED_DATA_NOTICE = '网络不可用，当前为上次的数据';
const DELAYED_PRICES_NOTICE = '行情暂停更新，正在重新连接…';
const MAINTENANCE_NOTICE = '系统维护中，完成后自动恢复';

/** Runs in the page. Loads a URL in a frame, and returns the HTML of its body. */
async function loadHtmlInFrame(url: string) {
  const frame = document.createElement('iframe');
  frame.src = url;
  document.body.append(frame);
  await new Promise((resolve) => frame.addEventListener('load', resolve));
  const text = frame.contentDocument?.body.innerHTML;
  frame.remove();
  return text;
}

test('opens with the last prices and a notice when there is no network, until it is back', async () => {
  const { page } = await openPhone('/', { serviceWorkers: 'allow' });
  await firstPrice(page).waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready);

  await page.context().setOffline(true);
  await page.reload();
  await page.getByText(CACHED_DATA_NOTICE).waitFor();
  const lastPrice = await firstPrice(page).textContent();
  // The service worker returns the app for URLs without a page of their own. The pro chart has one.
  expect(await page.evaluate(loadHtmlInFrame, '/chart.html')).toContain('id="chart"');

  await page.context().setOffline(false);
  await page.getByText(CACHED_DATA_NOTICE).waitFor({ state: 'detached' });
  await expect.poll(() => firstPrice(page).textContent(), { timeout: 15_000 }).not.toBe(lastPrice);
});

test('reports maintenance instead of a lost network, and loads the prices when it is over', async () => {
  const { page, beginScenario } = await openPhone('/', { scenario: 'maintenance' });
  await page.getByText(MAINTENANCE_NOTICE).waitFor();
  beginScenario('default');
  await firstPrice(page).waitFor();
  await page.getByText(MAINTENANCE_NOTICE).waitFor({ state: 'detached' });
});

test("shows the last prices and a notice when only the streams can't connect", async () => {
  const { page } = await openPhone('/', { serviceWorkers: 'allow' });
  await firstPrice(page).waitFor();
  await page.evaluate(() => navigator.serviceWorker.ready);
  await page.addInitScript(() => {
    globalThis.WebSocket = class extends WebSocket {
      constructor() {
        super('ws://localhost:1');
      }
    };
  });
  await page.reload();
  await firstPrice(page).waitFor();
  await page.getByText(DELAYED_PRICES_NOTICE).waitFor();
});

test('shows the notice about delayed prices only on pages of the affected market', async () => {
  const { page } = await openPhone('/main/2/1');
  await page.routeWebSocket(/\/futures\/ws\b/, (socket) => socket.close());
  await page.reload();
  await page.getByText(DELAYED_PRICES_NOTICE).waitFor();
  await mainTab(page, '现货').tap();
  await page.getByText(DELAYED_PRICES_NOTICE).waitFor({ state: 'detached' });
});

test('loads a page after a reload if an update has removed its script from the server', async () => {
  const { page } = await openPhone('/');
  const missingScripts = /(SignInScreen|AssistantPanel)-/;
  await page.route(missingScripts, (route) => route.fulfill({ status: 404 }));
  const body = '<script type="module" src="/assets/index-next.js"></script>';
  await page.route('/', (route) => route.fulfill({ body }));
  await tapAssistant(page);
  await page.getByRole('dialog', { name: '应用已更新' }).getByText('取消').tap();
  await page.getByRole('button', { name: /登录.*注册/ }).tap();
  await button(page, '重新加载').waitFor();
  await page.unroute(missingScripts);
  await button(page, '重新加载').tap();
  await page.getByPlaceholder(/邮箱/).waitFor();
});

test('loads a script on the second try if the server first sent an HTML page that the browser has cached', async () => {
  const { page } = await openPhone('/');
  let fetchCount = 0;
  await page.route(/SignInScreen-.*js/, (route) => {
    // The app first fetches the file from the browser's cache, then from the server.
    if (route.request().resourceType() === 'fetch') fetchCount += 1;
    return fetchCount < 2
      ? route.fulfill({ contentType: 'text/html', body: '<!doctype html>' })
      : route.continue();
  });
  // Browsers list only the first 250 loaded files. The app must find the broken script even if that
  // list is full.
  await page.evaluate(async () => {
    for (let count = 0; count < 250; count += 1) await fetch('/icon.svg');
  });
  await page.getByRole('button', { name: /登录.*注册/ }).tap();
  await button(page, '重试').waitFor();
  await expect.poll(() => fetchCount).toBe(2);
  await button(page, '重试').tap();
  await page.getByPlaceholder(/邮箱/).waitFor();
});

test('restarts the app if the server has sent an HTML page instead of the style sheet', async () => {
  const { page } = await openPhone('/');
  const appPage = { contentType: 'text/html', body: '<!doctype html>' };
  await page.route(/index-.*css/, (route) => route.fulfill(appPage), { times: 1 });
  await page.reload();
  const position = () =>
    page.locator('[data-page]').evaluate((element) => getComputedStyle(element).position);
  expect(await position()).toBe('static');
  await expect.poll(position).toBe('absolute');
});
