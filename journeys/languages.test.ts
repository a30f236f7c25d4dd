import { expect, test } from 'vitest';
import { packOf, supportedLocales } from '@/texts/locales';
import { NOTICES } from '../sandbox/features/notices/notices';
import { accountIn } from '../sandbox/scenarios/accountIn';
import { cutTexts } from './support/cutTexts';
import { openPhone } from './support/openPhone';
import { button, isAt, isShown, settle } from './support/shown';
import { signIn } from './support/signIn';
import { textsIn } from './support/textsIn';

test('a German phone buys a coin in German; Persian then reaches every open page, and stays', async () => {
  const german = textsIn('de');
  const persian = textsIn('fa');
  const phone = await openPhone('/login', { locale: 'de-DE' });
  const { page, exchange } = phone;
  await signIn(phone, undefined, german);

  const btc = () => {
    const account = accountIn(exchange, {});
    return exchange.ledger.of({ account, wallet: 'spot', coin: 'BTC' }).free.toNumber();
  };
  const before = btc();
  await button(page, german('launch_spot')).tap();
  await button(page, german('trade_orderMarket')).tap();
  const amount = page.getByRole('textbox', { name: german('trade_fillAmount') });
  await amount.first().fill('100');
  await button(page, german('trade_buyWithCoin', { coin: 'BTC' })).tap();
  await page.getByText(german('trade_createOrderSuccess')).waitFor();
  expect(btc()).toBeGreaterThan(before);

  await page.goto('/personal');
  await button(page, german('mine_settings')).tap();
  await page.getByRole('button', { name: german('mine_language') }).tap();
  await page.getByRole('dialog').getByText('فارسی').tap();
  await isShown(page, persian('mine_settings'));
  await page.goBack();
  await isAt(page, '/personal');
  await isShown(page, persian('mine_personalAboutUs'));
  await page.goBack();
  await button(page, persian('launch_market')).waitFor();
  await page.reload();
  await button(page, persian('launch_market')).waitFor();
  expect(await page.locator('html').getAttribute('dir')).toBe('rtl');
});

const MAIN_PAGES = [
  ...['/main/0/1', '/main/1/1', '/main/2/1', '/main/3/1', '/main/4/1'],
  ...['/depositTabScreen', '/dwTransferScreen', '/settings', '/personal'],
];

/** Notices are as long as the exchange likes, and end in "…". */
const isNotice = (text: string) => NOTICES.some(({ title }) => text.startsWith(title.en));

const TRANSLATED = supportedLocales.filter(({ tag }) => !/^(en|zh)/.test(tag));

test.each(TRANSLATED)(
  'no text in $name is cut on a narrow phone, nor with large letters',
  async ({ tag: locale }) => {
    const phone = await openPhone('/login', { locale });
    const { page } = phone;
    await signIn(phone, undefined, textsIn(packOf(locale)));
    const device = await page.context().newCDPSession(page);
    const turnTo = async (width: number, letters: number) => {
      await page.setViewportSize({ width, height: 844 });
      await device.send('Page.setFontSizes', { fontSizes: { standard: letters } });
      await page.waitForTimeout(300);
    };
    const cut: Record<string, readonly string[]> = {};
    for (const path of MAIN_PAGES) {
      await turnTo(320, 16);
      await page.goto(path);
      await settle(page);
      const narrow = await cutTexts(page);
      await turnTo(390, 24);
      const large = await cutTexts(page);
      const named = [
        ...narrow.map((text) => `${text}, at 320 pixels`),
        ...large.map((text) => `${text}, with large letters`),
      ].filter((text) => !isNotice(text));
      if (named.length > 0) cut[path] = named;
    }
    expect(cut).toEqual({});
  },
);
