import { QueryClient } from '@tanstack/react-query';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { CARD_API, fetchUserCards } from '@/data/cards';
import { queries } from '@/net/http';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { virtualDevice } from '@/platform/passkeys/testing/virtualDevice';
import { signInTo } from '@/session/testing/signInTo';
import { HELD_MS } from '@/ui-kit/LoadingOverlay/holds';
import { registerPasskey } from '@/views/security/passkeys/testing/registerPasskey';
import { endResendPauses } from '@/views/security/verification';
import { fetchTopUps } from './records/topUps';

let exchange: Awaited<ReturnType<typeof openExchange>>;
const logged = vi.fn();

beforeEach(async () => {
  for (const kind of ['debug', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, kind).mockImplementation(logged);
  }
  endResendPauses();
  exchange = await openExchange();
  await exchange.begin('authenticator');
  await signInTo(exchange);
});

async function openCards(...states: string[]) {
  await exchange.begin('payment cards', { states });
  const app = await openApp('/zIzavHomePage');
  const button = (name: string | RegExp) =>
    app.getByRole('button', typeof name === 'string' ? { name, exact: true } : { name }).last();
  return {
    app,
    button,
    sees: (text: string | RegExp) => expect.element(app.getByText(text).last()).toBeVisible(),
    async prove(hasCode = false) {
      await button('其他认证方式').click();
      if (!hasCode) await button('发送验证码').click();
      const sheet = app.getByRole('dialog', { name: '安全验证' });
      const sent = await vi.waitFor(async () => {
        const code = (await exchange.codes()).findLast(({ purpose }) => purpose === '70')?.code;
        return code ?? Promise.reject(new Error('no code'));
      });
      await sheet.getByRole('textbox').first().fill(sent);
      await sheet
        .getByRole('textbox')
        .last()
        .fill(await exchange.authenticatorCode());
      await sheet.getByRole('button', { name: '确认', exact: true }).click();
    },
  };
}

const states = async () => (await fetchUserCards()).map(({ status }) => status);

test('a broken record hides itself, and a failed page is asked for again', async () => {
  await exchange.begin('a year with a payment card');
  await exchange.begin('broken records');
  const app = await openApp('/zIzavHomePage');
  await expect.element(app.getByText('Netflix').first()).toBeVisible();
  const path = `${CARD_API}/user/card/queryMonthCount`;
  await exchange.begin('default', { answers: [{ path, code: '5', msg: 'Not now', times: 1 }] });
  await app.getByRole('button', { name: '对账单' }).click();
  await expect.element(app.getByText('Not now')).toBeVisible();
  await app.getByRole('button', { name: '重新加载' }).click();
  await expect.element(app.getByText('单位: USD')).toBeVisible();
});

type Cards = Awaited<ReturnType<typeof openCards>>;

async function askToTopUp({ app, button }: Cards, amount: string) {
  await button('充值').click();
  await button(/^充值数量/).click();
  const keypad = app.getByRole('dialog', { name: '充值' });
  const press = (key: string) => keypad.getByRole('button', { name: key, exact: true }).click();
  for (const key of amount) await press(key);
  if (amount.includes('×')) await press('计算');
  await press('充值');
  await app.getByRole('dialog', { name: '确认充值' }).getByRole('button', { name: '确认' }).click();
}

async function topUp(cards: Cards, amount: string) {
  await askToTopUp(cards, amount);
  await cards.prove();
}

test('a top-up whose answer is lost is found in the records, and has left once', async () => {
  const cards = await openCards('active');
  await exchange.begin('lost answers', { path: `${CARD_API}/user/cardRecharge` });
  await topUp(cards, '1000');
  await cards.sees('充值申请已提交待审核');
  const [card] = await fetchUserCards();
  const topUps = await fetchTopUps(card?.cardNo ?? '', null);
  expect(topUps.map(({ rechargeAmount }) => rechargeAmount)).toEqual(['1000', '100']);
});

test('of what the keypad works out, the amount that is shown leaves, and none stands there after', async () => {
  const cards = await openCards('active');
  await topUp(cards, '12.35×1.5');
  await cards.sees('充值申请已提交待审核');
  await cards.button('确认').click();
  await expect.element(cards.button(/^充值数量/)).not.toHaveTextContent('18.52');
  const [card] = await fetchUserCards();
  const [latest] = await fetchTopUps(card?.cardNo ?? '', null);
  expect(latest).toMatchObject({ rechargeAmount: '18.52', fee: '0.2778' });
});

/** Proves himself, and closes the sheet for that before the exchange has answered. */
async function closeCodes({ app, prove }: Cards, request: string) {
  const answer = holdAnswer(request);
  await prove();
  await new Promise((resolve) => setTimeout(resolve, HELD_MS + 500));
  const sheet = app.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('button', { name: '关闭' }).click();
  await expect.element(sheet).not.toBeInTheDocument();
  return answer;
}

test('a top-up whose sheet for codes is closed stays as it was sent, and says what came of it', async () => {
  const cards = await openCards('active');
  const { app, button, sees } = cards;
  await askToTopUp(cards, '25');
  const answer = await closeCodes(cards, 'cardRecharge');
  await sees(/^正在确认.*25/);
  await expect.element(app.getByRole('dialog').getByRole('button', { name: '返回' })).toBeVisible();
  answer();
  await sees('充值申请已提交待审核');
  await button('确认').click();
  await expect.element(button(/^充值数量/)).not.toHaveTextContent('25');
});

test('who closes the sheet for codes doesn’t get to see the card', async () => {
  const cards = await openCards('active');
  await cards.button('凭证').click();
  const answer = await closeCodes(cards, 'cardDetail');
  answer();
  await expect.element(cards.button('凭证')).toBeEnabled();
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(location.pathname).toBe('/zIzavHomePage');
});

test('who has shown a passkey hears why he doesn’t get to see the card', async () => {
  const device = await virtualDevice();
  onTestFinished(async () => void (await device.remove()));
  exchange = await openExchange();
  await signInTo(exchange);
  await registerPasskey(exchange);
  const { button, sees } = await openCards('active');
  const path = `${CARD_API}/user/cardDetail`;
  await exchange.begin('default', { answers: [{ path, code: '5', msg: 'Not now', times: 1 }] });
  await button('凭证').click();
  await sees('Not now');
});

test('a card under review stands in the list, and its oldest top-up is never too old', async () => {
  const { app, button, sees } = await openCards('applied', 'active');
  await sees('申请中');
  await sees('暂无数据');
  await expect.element(button('对账单')).toBeDisabled();
  await exchange.moveOn({ days: 300 });
  await app.getByRole('button', { name: '卡片 2' }).click();
  await app.getByRole('tab', { name: '卡片维护' }).click();
  await sees('100.00 USDT');
});

test('a top-up is taken back once, also when the answer to that is lost', async () => {
  const cards = await openCards('active');
  const { app, button, sees } = cards;
  await topUp(cards, '50');
  await sees('充值申请已提交待审核');
  await button('确认').click();
  await exchange.begin('lost answers', { path: `${CARD_API}/user/cancelRecharge` });
  await button(/^充值金额 50\.00 USDT/).click();
  await app.getByRole('dialog', { name: '充值撤销' }).getByRole('button', { name: '确认' }).click();
  await sees('充值已撤回');
});

test('a lost answer to a change is looked up among the cards', async () => {
  const { button, prove, sees } = await openCards('active');
  await exchange.begin('lost answers', { path: `${CARD_API}/user/freezeThaw` });
  await button('冻结').click();
  await button('冻结卡片').click();
  await prove();
  await sees('冻结申请已提交!');
  await sees('冻结中');
});

test('a card whose first freezing never arrived is frozen by the next tap', async () => {
  const { button, prove, sees } = await openCards('active');
  const path = `${CARD_API}/user/freezeThaw`;
  await exchange.begin('default', { answers: [{ path, status: 502, times: 1 }] });
  for (const [says, hasCode] of [
    ['网络不稳定', false],
    ['冻结申请已提交!', true],
  ] as const) {
    await button('冻结').click();
    await button('冻结卡片').click();
    // The exchange sends no other one so soon, and has yet to see the first.
    await prove(hasCode);
    await sees(says);
    // A code of the authenticator counts once.
    await exchange.moveOn({ minutes: 1 });
  }
  await sees('冻结中');
});

test('who couldn’t freeze his card has to read that, with a reason only where codes would help', async () => {
  const { app, button, prove } = await openCards('active');
  await button('冻结').click();
  await button('冻结卡片').click();
  await exchange.begin('card cancelled');
  await prove();
  const told = app.getByRole('dialog', { name: /^冻结卡片（/ });
  await expect.element(told).toHaveTextContent('冻结卡片失败, 请稍后重试!知道了');
});

test('what has failed says why, and can be given up', async () => {
  const { button, sees } = await openCards('freezeFailed');
  await button('查看原因').click();
  await sees('有交易正在清算，请稍后再试');
  await button('取消申请').click();
  await expect.poll(states).toEqual(['5']);
  await expect.element(button('凭证')).toBeEnabled();
});

test('a card that comes meanwhile takes the place of none, and the way to it is open', async () => {
  const { app, button, sees } = await openCards('active');
  await expect.element(button('凭证')).toBeEnabled();
  await exchange.begin('payment cards', { states: ['applied'] });
  await expect.element(app.getByRole('button', { name: '卡片 3' })).toBeVisible();
  await expect.element(button('凭证')).toBeEnabled();
  await app.getByRole('button', { name: '卡片 1' }).click();
  await expect.element(button('凭证')).toBeDisabled();
  await sees('申请中');
});

test('the card that was tapped is deleted, whatever has come before it meanwhile', async () => {
  const { button, sees } = await openCards('cancelled', 'active');
  await button('删除卡片').click();
  await sees('确认要删除此卡片吗?');
  await sees(/^\w+ ···· \d{4}$/);
  await exchange.begin('payment cards', { states: ['failed'] });
  await sees('申请失败');
  await button('确认').click();
  await expect.poll(states).toEqual(['6', '5']);
});

test('the number of a card is nowhere but on its page', async () => {
  const clients: QueryClient[] = [];
  const { createClient } = queries.getState();
  queries.setState({
    createClient: () => {
      const client = createClient?.() ?? new QueryClient();
      clients.push(client);
      return client;
    },
  });
  const { app, button, prove, sees } = await openCards('active');
  await button('凭证').click();
  await prove();
  await sees('CVV/CVC');
  const shown = app.getByRole('button', { name: /^卡号/ }).element().textContent;
  const number = /\d{4} \d{4} \d{4} \d{4}/.exec(shown ?? '')?.[0] ?? 'none';
  expect(number).toMatch(/^4000/);
  const known = clients.flatMap((client) => client.getQueryCache().getAll());
  const traces = JSON.stringify([
    known.map(({ state }) => state.data),
    { ...localStorage },
    { ...sessionStorage },
    history.state,
    location.href,
    logged.mock.calls,
  ]);
  expect(known.length).toBeGreaterThan(0);
  for (const secret of [number, number.replaceAll(' ', ''), 'Mustermann', 'Hauptstr']) {
    expect(traces).not.toContain(secret);
  }
});
