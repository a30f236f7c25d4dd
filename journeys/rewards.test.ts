import { expect, test } from 'vitest';
import { bonusesOf } from '../sandbox/features/bonuses/Bonus';
import { packetsOf } from '../sandbox/features/redPackets/RedPacket';
import { openPhone, type Phone } from './support/openPhone';
import { prove } from './support/prove';
import { button } from './support/shown';
import { signIn } from './support/signIn';

const DEMO = 'demo@tembix.test';
const SECOND = 'second@tembix.test';
const LATER = { timeout: 15_000 };
const DAY = 24 * 3_600_000;

const accountOf = ({ exchange }: Phone, email: string) => {
  const account = exchange.accounts.findByEmail(email);
  if (!account) throw new Error('no account');
  return account;
};

const usdtOf = (phone: Phone, email: string) =>
  phone.exchange.ledger.of({ account: accountOf(phone, email), wallet: 'spot', coin: 'USDT' }).free;

test('a lucky packet is sent and claimed, and the rest comes back', async () => {
  const phone = await openPhone('/login');
  const { page, exchange, begin } = phone;
  await signIn(phone);
  begin('authenticator', { email: DEMO });
  const before = usdtOf(phone, DEMO);
  const receiverBefore = usdtOf(phone, SECOND);

  await page.goto('/redpackScreen');
  await button(page, '创建红包').tap();
  await page.getByRole('textbox', { name: '发放数量' }).fill('10.01');
  await page.getByRole('textbox', { name: '红包个数' }).fill('3');
  // The exchange gets it, and its answer gets lost: the packet is looked for, not sent again.
  begin('lost answers', { path: '/spot/api/red_packet/create' });
  await button(page, '确认创建').tap();
  await prove(phone);
  await page.getByText('USDT红包已创建').waitFor(LATER);
  const packets = [...packetsOf(exchange).byPassphrase.values()];
  expect(packets).toHaveLength(1);
  const passphrase = packets[0]?.passphrase ?? '';
  await page.getByText(passphrase, { exact: true }).first().waitFor();
  expect(String(usdtOf(phone, DEMO))).toBe(String(before.minus('10.01')));

  begin('default');
  const friend = await phone.openAnother('/login');
  await signIn(friend, SECOND);
  await friend.page.goto('/redpackScreen');
  await friend.page.getByPlaceholder('输入红包口令').fill(passphrase);
  await button(friend.page, '领取').tap();
  await friend.page.getByRole('dialog').getByRole('button', { name: '领取' }).tap();
  await friend.page.getByText('领取成功，资产已入账').waitFor(LATER);
  const claimed = usdtOf(phone, SECOND).minus(receiverBefore);
  expect(claimed.gte('0.01')).toBe(true);

  exchange.clock.moveOn(DAY + 3_600_000);
  expect(String(usdtOf(phone, DEMO))).toBe(String(before.minus(claimed)));
  await page.goto('/redpackRecordsScreen?initialIndex=1');
  await page.getByText('已退款').first().waitFor(LATER);
}, 120_000);

test('a coupon pays for futures from its activation on', async () => {
  const phone = await openPhone('/login');
  const { page, exchange, begin } = phone;
  await signIn(phone);
  begin('coupons');
  await page.goto('/userCarCenter');
  await button(page, '去激活').first().tap();
  await page.getByText('确定激活 100 USDT 赠金吗?').waitFor(LATER);
  await button(page, '确认激活').tap();
  await page.getByText('使用中').first().waitFor(LATER);
  const { active } = bonusesOf(exchange, accountOf(phone, DEMO));
  expect(active).toMatchObject({ kind: 'COUPON_TRIAL_FUNDS' });

  // The next one would take its rest away: that is said first.
  await button(page, '去激活').last().tap();
  await page.getByText('剩余 100.00USDT').waitFor(LATER);
  await button(page, '取消').tap();
  await button(page, '去交易').first().tap();
  await page.waitForURL(/\/main\/2/);
}, 120_000);
