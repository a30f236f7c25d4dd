/*
 * Checks the app in languages other than English and Chinese. One test trades in German and
 * switches to Persian; the others go through pages, sheets and the pro chart in each language,
 * looking for texts that don't fit. Elements are found by texts from the app's own text packs, so
 * the locale a phone opens with and the pack used to search it must belong together. Cut-off texts
 * are collected along the way and compared with an empty result at the end, so one failure names
 * them all.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { supportedLocales, textPackNameOf } from '@/texts/locales';
import { NOTICES } from '../sandbox/features/notices/notices';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { findCutOffTexts } from './support/findCutOffTexts';
import { openPhone } from './support/openPhone';
import { button, settle, waitForPath, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';
import { textsIn } from './support/textsIn';

test('lets a German user buy a coin, and switches all open pages to Persian, also after a restart', async () => {
  const german = textsIn('de');
  const persian = textsIn('fa');
  const phone = await openPhone('/login', { locale: 'de-DE' });
  const { page, exchange } = phone;
  // `undefined` keeps the default user, and the third argument gives the texts to look for on the
  // login page.
  await signIn(phone, undefined, german);

  // Reads the balance from the exchange's ledger on each call, so it doesn't depend on what the
  // page shows.
  const btcBalance = () => {
    const account = accountFromOptions(exchange, {});
    return exchange.ledger.balanceOf({ account, wallet: 'spot', coin: 'BTC' }).free.toNumber();
  };
  const before = btcBalance();
  await button(page, german('launch_spot')).tap();
  await button(page, german('trade_orderMarket')).tap();
  const amount = page.getByRole('textbox', { name: german('trade_fillAmount') });
  await amount.first().fill('100');
  await button(page, german('trade_buyWithCoin', { coin: 'BTC' })).tap();
  await page.getByText(german('trade_createOrderSuccess')).waitFor();
  // The exact amount depends on the market price at that moment, so only an increase is checked.
  expect(btcBalance()).toBeGreaterThan(before);

  await page.goto('/personal');
  await button(page, german('mine_settings')).tap();
  await page.getByRole('button', { name: german('mine_language') }).tap();
  await page.getByRole('dialog').getByText('فارسی').tap();
  await waitForText(page, persian('mine_settings'));
  // The pages below the settings were opened in German. Going back to them without a reload shows
  // whether they have switched as well.
  await page.goBack();
  await waitForPath(page, '/personal');
  await waitForText(page, persian('mine_personalAboutUs'));
  await page.goBack();
  await button(page, persian('launch_market')).waitFor();
  // After the reload, the language must come from storage, and with it the direction from right to
  // left.
  await page.reload();
  await button(page, persian('launch_market')).waitFor();
  expect(await page.locator('html').getAttribute('dir')).toBe('rtl');
});

const MAIN_PAGES = [
  '/main/0/1',
  '/main/1/1',
  '/main/2/1',
  '/main/3/1',
  '/main/4/1',
  '/depositTabScreen',
  '/dwTransferScreen',
  '/settings',
  '/personal',
];

/** Returns whether a text is a notice from the exchange. Long ones end in "…" on purpose. */
const isNotice = (text: string) => NOTICES.some(({ title }) => text.startsWith(title.en));

/**
 * Leaves out each tag that begins with en or zh, whatever region or script follows.
 */
const TRANSLATED = supportedLocales.filter(({ tag }) => !/^(en|zh)/.test(tag));

/** Opens each sheet and selection page in turn. Calls `check` with the name of its button. */
async function openSheets(page: Page, check: (opener: string) => Promise<void>) {
  // The locator is evaluated anew at each step, while the count is taken once. The page must
  // therefore be back in its first state after each round, or the index would point to another
  // button.
  const openers = page.locator('[aria-haspopup="dialog"]:visible');
  const count = await openers.count();
  const url = page.url();
  for (let index = 0; index < count; index++) {
    const opener = openers.nth(index);
    // Tapping a disabled button would wait for it until the timeout.
    if (!(await opener.isEnabled())) continue;
    // Read before the tap, while the button is still in view and unchanged.
    const name = (await opener.getAttribute('aria-label')) ?? (await opener.innerText());
    await opener.tap();
    await page.waitForTimeout(1000);
    await check(name);
    // A sheet leaves the address as it is, while a selection page changes it and has to be left by
    // going back.
    if (page.url() === url) await closeSheets(page);
    else await page.goBack();
    await page.waitForTimeout(400);
  }
}

async function closeSheets(page: Page) {
  const sheets = page.getByRole('dialog');
  // Sheets can lie on top of each other, so one key press may not be enough. Each of them must
  // react to Escape, as the loop ends only when none is left.
  while ((await sheets.count()) > 0) {
    await page.keyboard.press('Escape');
    await page.waitForTimeout(400);
  }
}

/**
 * Turns animations off. Otherwise a text that is just moving into view, such as the next slide of a
 * carousel, counts as cut off.
 */
const NO_ANIMATIONS = { reducedMotion: 'reduce' } as const;

// Opening about forty sheets takes minutes. Most of that is waiting, so the languages run in
// parallel.
test.for(TRANSLATED)(
  'cuts off no text in $name on a narrow phone or with a large font',
  { concurrent: true, timeout: 300_000 },
  async ({ tag: locale }, test) => {
    const phone = await openPhone('/login', { locale, test, ...NO_ANIMATIONS });
    const { page } = phone;
    await signIn(phone, undefined, textsIn(textPackNameOf(locale)));
    await settle(page);
    const device = await page.context().newCDPSession(page);
    const setScreen = async (width: number, fontSize: number) => {
      await page.setViewportSize({ width, height: 844 });
      // Changes the browser's own standard font size, as a user's setting would. Going from 16 to
      // 24 makes text 1.5 times as large where it follows that setting.
      await device.send('Page.setFontSizes', { fontSizes: { standard: fontSize } });
      await page.waitForTimeout(300);
    };
    // Maps a page, screen and sheet to the texts cut off there. Places without any get no entry,
    // so an empty object means success.
    const cutOff: Record<string, readonly string[]> = {};
    const checkTexts = async (place: string) => {
      const cutOffTexts = (await findCutOffTexts(page)).filter((text) => !isNotice(text));
      if (cutOffTexts.length > 0) cutOff[place] = cutOffTexts;
    };
    for (const path of MAIN_PAGES) {
      // Also undoes the large font that the previous page ended with.
      await setScreen(320, 16);
      await page.goto(path);
      await settle(page);
      await checkTexts(`${path} at 320 pixels`);
      await openSheets(page, (opener) => checkTexts(`${path} at 320 pixels: ${opener}`));
      await setScreen(390, 24);
      await checkTexts(`${path} with a large font`);
    }
    expect(cutOff).toEqual({});
  },
);

/**
 * Returns a pattern that ignores invisible characters between the letters: the app inserts some to
 * control line breaks and the direction of names.
 */
function asWritten(text: string): RegExp {
  // The star allows any number of these characters, including none, so the pattern also matches
  // text without them.
  const invisible = '[\\u200b-\\u200f\\u2060-\\u2069]*';
  // Spreading splits the text into whole characters, and each is escaped on its own, so that the
  // dot in "a.b" matches only a dot.
  const letters = [...text].map((letter) => letter.replace(/[\^$.*+?()[\]{}|]/, '\\$&'));
  // The empty strings at both ends let invisible characters also stand before the first letter and
  // after the last. "Up" thus becomes: start, invisible, U, invisible, p, invisible, end.
  return new RegExp(`^${['', ...letters, ''].join(invisible)}$`);
}

test.for(TRANSLATED)(
  'cuts off no text in $name in the sheets of the pro chart',
  { concurrent: true },
  async ({ tag }, test) => {
    const t = textsIn(textPackNameOf(tag));
    const { page } = await openPhone('/coinKline/spot?symbol=BTCUSDT', {
      locale: tag,
      test,
      ...NO_ANIMATIONS,
      // Opens the pro chart instead of the basic one.
      stored: { klineScreenModeKey: 'false' },
      viewport: { width: 320, height: 844 },
    });
    // A set, because a text that stays visible behind several sheets is found again each time.
    const cutOff = new Set<string>();
    // Taps the last match in document order, for names that occur more than once, and gives the
    // sheet time to open before looking for cut-off texts.
    const open = async (key: string, values = {}) => {
      await page
        .getByRole('button', { name: asWritten(t(key, values)) })
        .last()
        .tap();
      await page.waitForTimeout(600);
      for (const text of await findCutOffTexts(page)) cutOff.add(text);
    };
    const chart = page.locator('iframe');
    await chart.contentFrame().locator('canvas').first().waitFor();
    await settle(page);
    // The order matters: each of these three buttons is looked for with the previous sheet open.
    await open('market_commonFunctions');
    await open('kline_technicalIndicators');
    await open('kline_indicatorSettings', { name: 'BOLL' });
    await closeSheets(page);
    await open('market_klineDrawingTool');
    await open('market_klineDrawTrendLine');
    // With the trend line chosen, two taps set its ends. The button for the drawing style is
    // looked for only after that.
    await chart.tap({ position: { x: 100, y: 200 } });
    await chart.tap({ position: { x: 180, y: 260 } });
    await open('kline_drawStyle');
    expect([...cutOff]).toEqual([]);
  },
);
