import { expect, test } from 'vitest';
import { DAY, HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { bonusesOf } from '../sandbox/features/futures/bonus/Bonus';
import { futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { IdentityReview, setIdentityReview } from '../sandbox/features/identity/identityOf';
import { packetsOf } from '../sandbox/features/redPackets/RedPacket';
import { profileOf } from '../sandbox/features/session';
import { spotOrdersOf } from '../sandbox/features/spot/SpotOrders';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone, type Phone } from './support/openPhone';
import { button } from './support/pageElements';
import { NEW_USER_EMAIL, register } from './support/register';
import { signIn } from './support/signIn';
import { verifyUser } from './support/verifyUser';

const DEMO_EMAIL = 'demo@tembix.test';
const FRIEND = 'second@tembix.test';

const accountOf = ({ exchange }: Phone, email: string) => accountFromOptions(exchange, { email });

const usdtBalance = (phone: Phone, email: string) =>
  phone.exchange.ledger.balanceOf({
    account: accountOf(phone, email),
    wallet: 'spot',
    coin: 'USDT',
  }).free;

test('sends a red packet, lets a friend claim a share, and refunds the rest', async () => {
  const phone = await openPhone('/redpackScreen');
  const { page, exchange, beginScenario } = phone;
  await signIn(phone);
  beginScenario('authenticator', { email: DEMO_EMAIL });
  const before = usdtBalance(phone, DEMO_EMAIL);
  const friendBefore = usdtBalance(phone, FRIEND);

  await button(page, '创建红包').tap();
  await page.getByRole('textbox', { name: '发放数量' }).fill('10.01');
  await page.getByRole('textbox', { name: '红包个数' }).fill('3');
  // The exchange creates the packet, but the response is lost. The app must look it up instead of
  // sending it again.
  beginScenario('lost answers', { path: '/spot/api/red_packet/create' });
  await button(page, '确认创建').tap();
  await verifyUser(phone);
  await page.getByText('USDT红包已创建').waitFor();
  const packets = [...packetsOf(exchange).byPassphrase.values()];
  expect(packets).toHaveLength(1);
  const passphrase = packets[0]?.passphrase ?? '';
  await page.getByText(passphrase, { exact: true }).first().waitFor();
  expect(String(usdtBalance(phone, DEMO_EMAIL))).toBe(String(before.minus('10.01')));

  beginScenario('default');
  const friend = await phone.openAnother('/redpackScreen');
  await signIn(friend, FRIEND);
  await friend.page.getByPlaceholder('输入红包口令').fill(passphrase);
  await button(friend.page, '领取').tap();
  beginScenario('lost answers', { path: '/spot/api/red_packet/claim' });
  await friend.page.getByRole('dialog').getByRole('button', { name: '领取' }).tap();
  await friend.page.getByText('领取成功，资产已入账').waitFor();
  // The button is visible to screen readers only, so it can't be tapped.
  await button(friend.page, '关闭').dispatchEvent('click');
  await friend.page.getByText('领取成功，资产已入账').waitFor({ state: 'hidden' });
  const claimed = usdtBalance(phone, FRIEND).minus(friendBefore);
  expect(claimed.gte('0.01')).toBe(true);

  exchange.clock.advance(DAY + HOUR);
  expect(String(usdtBalance(phone, DEMO_EMAIL))).toBe(String(before.minus(claimed)));
  await page.goto('/redpackRecordsScreen?initialIndex=1');
  await page.getByText('已退款').first().waitFor();
});

test('pays part of a futures order from a coupon after its activation', async () => {
  const phone = await openPhone('/userCarCenter');
  const { page, exchange, beginScenario } = phone;
  beginScenario('coupons');
  await signIn(phone);
  await button(page, '去激活').first().tap();
  await page.getByText('确定激活 100 USDT 赠金吗?').waitFor();
  await button(page, '确认激活').tap();
  await page.getByText('使用中').first().waitFor();
  const { bonus } = bonusesOf(exchange, accountOf(phone, DEMO_EMAIL));
  expect(bonus).toMatchObject({ kind: 'COUPON_TRIAL_FUNDS' });

  // Activating the next coupon would forfeit the rest of this one. The dialog must warn about that.
  await button(page, '去激活').last().tap();
  await page.getByText('剩余 100.00USDT').waitFor();
  await button(page, '取消').tap();
  await button(page, '去交易').first().tap();
  await page.waitForURL(/\/main\/2/);
  await page.getByRole('textbox', { name: /价格/ }).first().fill('50000');
  await page.getByRole('textbox', { name: '成本价值' }).first().fill('100');
  await page.getByRole('button', { name: /^买入做多/ }).tap();
  await button(page, '确认开仓').tap();
  await page.getByText('下单成功').waitFor();
  const [order] = futuresAccountOf(exchange, accountOf(phone, DEMO_EMAIL)).openOrders();
  expect(String(order?.bonusShare)).toBe('0.5');
});

test('registers an invited friend, and pays the reward after the friend has completed the tasks', async () => {
  const phone = await openPhone('/inviteHome');
  const { page, exchange } = phone;
  await signIn(phone);
  const { inviteCode } = profileOf(exchange, accountOf(phone, DEMO_EMAIL));
  await page.getByText(inviteCode, { exact: true }).first().waitFor();

  const friend = await phone.openAnother('/login');
  await register(friend.page, exchange, inviteCode);
  const account = accountOf(phone, NEW_USER_EMAIL);
  const walletCoin = { account, wallet: 'spot', coin: 'USDT' } as const;
  exchange.ledger.move({
    ...walletCoin,
    amount: new Decimal(500),
    kind: 'deposit',
    isExcludedFromProfit: true,
  });
  setIdentityReview(exchange, account, IdentityReview.passed);
  const pair = exchange.markets.find('spot', 'BTCUSDT');
  if (!pair) throw new Error('The exchange has no pair BTCUSDT');
  spotOrdersOf(exchange).place(account, {
    pair,
    side: 'BUY',
    price: null,
    volume: new Decimal(200),
  });
  const before = usdtBalance(phone, DEMO_EMAIL);
  await expect.poll(() => String(usdtBalance(phone, DEMO_EMAIL))).toBe(String(before.plus(10)));

  await page.getByRole('button', { name: '我的奖励' }).tap();
  await page.getByText('10 USDT').first().waitFor();
});
