import { QueryClient } from '@tanstack/react-query';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { CARD_API, fetchUserCards } from '@/data/cards';
import { CARD_STATE } from '@/lib/cards';
import { reactQuery } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { installVirtualAuthenticator } from '@/platform/passkeys/testing/installVirtualAuthenticator';
import { signInTo } from '@/session/testing/signInTo';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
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
  await exchange.beginScenario('authenticator');
  await signInTo(exchange);
});

async function openCards(...states: string[]) {
  await exchange.beginScenario('payment cards', { states });
  const app = await openApp('/zIzavHomePage');
  const button = (name: string | RegExp) =>
    app.getByRole('button', typeof name === 'string' ? { name, exact: true } : { name }).last();
  return {
    app,
    button,
    sees: (text: string | RegExp) => expect.element(app.getByText(text).last()).toBeVisible(),
    async verify(hasCode = false) {
      await button('其他认证方式').click();
      if (!hasCode) await button('发送验证码').click();
      const sheet = app.getByRole('dialog', { name: '安全验证' });
      const emailCode = await vi.waitFor(async () => {
        const code = (await exchange.sentCodes()).findLast(({ purpose }) => purpose === '70')?.code;
        return code ?? Promise.reject(new Error('The exchange has sent no code'));
      });
      await sheet.getByRole('textbox').first().fill(emailCode);
      await sheet
        .getByRole('textbox')
        .last()
        .fill(await exchange.authenticatorCode());
      await sheet.getByRole('button', { name: '确认', exact: true }).click();
    },
  };
}

const fetchCardStates = async () => (await fetchUserCards()).map(({ status }) => status);

test('leaves out invalid records, and lets the user reload a page that has failed', async () => {
  await exchange.beginScenario('a year with a payment card');
  await exchange.beginScenario('broken records');
  const app = await openApp('/zIzavHomePage');
  await expect.element(app.getByText('Netflix').first()).toBeVisible();
  const path = `${CARD_API}/user/card/queryMonthCount`;
  await exchange.beginScenario('default', {
    responses: [{ path, code: '5', msg: 'Not now', times: 1 }],
  });
  await app.getByRole('button', { name: '对账单' }).click();
  await expect.element(app.getByText('Not now')).toBeVisible();
  await app.getByRole('button', { name: '重新加载' }).click();
  await expect.element(app.getByText('单位: USD')).toBeVisible();
});

type Cards = Awaited<ReturnType<typeof openCards>>;

async function requestTopUp({ app, button }: Cards, amount: string) {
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
  await requestTopUp(cards, amount);
  await cards.verify();
}

test('finds a top-up in the records after a lost response, and sends it only once', async () => {
  const cards = await openCards('active');
  await exchange.beginScenario('lost answers', { path: `${CARD_API}/user/cardRecharge` });
  await topUp(cards, '1000');
  await cards.sees('充值申请已提交待审核');
  const [card] = await fetchUserCards();
  const topUps = await fetchTopUps(card?.cardNo ?? '', null);
  expect(topUps.map(({ rechargeAmount }) => rechargeAmount)).toEqual(['1000', '100']);
});

test('tops up the rounded amount that the keypad shows, and clears the amount afterwards', async () => {
  const cards = await openCards('active');
  await topUp(cards, '12.35×1.5');
  await cards.sees('充值申请已提交待审核');
  await cards.button('确认').click();
  await expect.element(cards.button(/^充值数量/)).not.toHaveTextContent('18.52');
  const [card] = await fetchUserCards();
  const [latest] = await fetchTopUps(card?.cardNo ?? '', null);
  expect(latest).toMatchObject({ rechargeAmount: '18.52', fee: '0.2778' });
});

/**
 * Enters the verification codes, and closes their sheet before the response arrives. Returns a
 * function that lets the response arrive.
 */
async function closeVerification({ app, verify }: Cards, request: string) {
  const deliverResponse = holdResponse(request);
  await verify();
  await new Promise((resolve) => setTimeout(resolve, LATE_AFTER_MS + 500));
  const sheet = app.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('button', { name: '关闭' }).click();
  await expect.element(sheet).not.toBeInTheDocument();
  return deliverResponse;
}

test('shows the outcome of a top-up even if the user has closed the sheet for verification codes', async () => {
  const cards = await openCards('active');
  const { app, button, sees } = cards;
  await requestTopUp(cards, '25');
  const deliverResponse = await closeVerification(cards, 'cardRecharge');
  await sees(/^正在确认.*25/);
  await expect.element(app.getByRole('dialog').getByRole('button', { name: '返回' })).toBeVisible();
  deliverResponse();
  await sees('充值申请已提交待审核');
  await button('确认').click();
  await expect.element(button(/^充值数量/)).not.toHaveTextContent('25');
});

test('does not open the card details if the user has closed the sheet for verification codes', async () => {
  const cards = await openCards('active');
  await cards.button('凭证').click();
  const deliverResponse = await closeVerification(cards, 'cardDetail');
  deliverResponse();
  await expect.element(cards.button('凭证')).toBeEnabled();
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(location.pathname).toBe('/zIzavHomePage');
});

test("shows an error if the card details can't be loaded after verification with a passkey", async () => {
  const device = await installVirtualAuthenticator();
  onTestFinished(async () => void (await device.remove()));
  exchange = await openExchange();
  await signInTo(exchange);
  await registerPasskey(exchange);
  const { button, sees } = await openCards('active');
  const path = `${CARD_API}/user/cardDetail`;
  await exchange.beginScenario('default', {
    responses: [{ path, code: '5', msg: 'Not now', times: 1 }],
  });
  await button('凭证').click();
  await sees('Not now');
});

test('lists a card under review, and shows the first top-up of a card even after 300 days', async () => {
  const { app, button, sees } = await openCards('applied', 'active');
  await sees('申请中');
  await sees('暂无数据');
  await expect.element(button('对账单')).toBeDisabled();
  await exchange.advanceClock({ days: 300 });
  await app.getByRole('button', { name: '卡片 2' }).click();
  await app.getByRole('tab', { name: '卡片维护' }).click();
  await sees('100.00 USDT');
});

test('cancels a top-up only once, even if the response is lost', async () => {
  const cards = await openCards('active');
  const { app, button, sees } = cards;
  await topUp(cards, '50');
  await sees('充值申请已提交待审核');
  await button('确认').click();
  await exchange.beginScenario('lost answers', { path: `${CARD_API}/user/cancelRecharge` });
  await button(/^充值金额 50\.00 USDT/).click();
  await app.getByRole('dialog', { name: '充值撤销' }).getByRole('button', { name: '确认' }).click();
  await sees('充值已撤回');
});

test('finds out from the list of cards that a card is being frozen, if the response is lost', async () => {
  const { button, verify, sees } = await openCards('active');
  await exchange.beginScenario('lost answers', { path: `${CARD_API}/user/freezeThaw` });
  await button('冻结').click();
  await button('冻结卡片').click();
  await verify();
  await sees('冻结申请已提交!');
  await sees('冻结中');
});

test('freezes a card on the second tap if the first request never arrived', async () => {
  const { button, verify, sees } = await openCards('active');
  const path = `${CARD_API}/user/freezeThaw`;
  await exchange.beginScenario('default', { responses: [{ path, status: 502, times: 1 }] });
  for (const [message, hasCode] of [
    ['网络不稳定', false],
    ['冻结申请已提交!', true],
  ] as const) {
    await button('冻结').click();
    await button('冻结卡片').click();
    // The first code is still unused, and the exchange doesn't send another one so soon.
    await verify(hasCode);
    await sees(message);
    // Each code of the authenticator app works only once, so wait for the next one.
    await exchange.advanceClock({ minutes: 1 });
  }
  await sees('冻结中');
});

test("reports in a dialog that freezing a card has failed, without the exchange's reason if another verification code couldn't help", async () => {
  const { app, button, verify } = await openCards('active');
  await button('冻结').click();
  await button('冻结卡片').click();
  await exchange.beginScenario('card cancelled');
  await verify();
  const dialog = app.getByRole('dialog', { name: /^冻结卡片（/ });
  await expect.element(dialog).toHaveTextContent('冻结卡片失败, 请稍后重试!知道了');
});

test('shows why freezing a card has failed, and lets the user dismiss the failure', async () => {
  const { button, sees } = await openCards('freezeFailed');
  await button('查看原因').click();
  await sees('有交易正在清算，请稍后再试');
  await button('取消申请').click();
  await expect.poll(fetchCardStates).toEqual([CARD_STATE.active]);
  await expect.element(button('凭证')).toBeEnabled();
});

test('keeps the displayed card when a new one is added, and lets the user switch to the new one', async () => {
  const { app, button, sees } = await openCards('active');
  await expect.element(button('凭证')).toBeEnabled();
  await exchange.beginScenario('payment cards', { states: ['applied'] });
  await expect.element(app.getByRole('button', { name: '卡片 3' })).toBeVisible();
  await expect.element(button('凭证')).toBeEnabled();
  await app.getByRole('button', { name: '卡片 1' }).click();
  await expect.element(button('凭证')).toBeDisabled();
  await sees('申请中');
});

test('deletes the card that was tapped even if the list has changed since', async () => {
  const { button, sees } = await openCards('cancelled', 'active');
  await button('删除卡片').click();
  await sees('确认要删除此卡片吗?');
  await sees(/^\w+ ···· \d{4}$/);
  await exchange.beginScenario('payment cards', { states: ['failed'] });
  await sees('申请失败');
  await button('确认').click();
  await expect.poll(fetchCardStates).toEqual([CARD_STATE.failed, CARD_STATE.active]);
});

test('shows the card number on its page, and keeps it out of caches, storage, URLs and logs', async () => {
  const clients: QueryClient[] = [];
  const { createClient } = reactQuery.getState();
  reactQuery.setState({
    createClient: () => {
      const client = createClient?.() ?? new QueryClient();
      clients.push(client);
      return client;
    },
  });
  const { app, button, verify, sees } = await openCards('active');
  await button('凭证').click();
  await verify();
  await sees('CVV/CVC');
  const cardNumberText = app.getByRole('button', { name: /^卡号/ }).element().textContent;
  const number = /\d{4} \d{4} \d{4} \d{4}/.exec(cardNumberText ?? '')?.[0] ?? 'none';
  expect(number).toMatch(/^4000/);
  const queries = clients.flatMap((client) => client.getQueryCache().getAll());
  const storedText = JSON.stringify([
    queries.map(({ state }) => state.data),
    { ...localStorage },
    { ...sessionStorage },
    history.state,
    location.href,
    logged.mock.calls,
  ]);
  expect(queries.length).toBeGreaterThan(0);
  for (const secret of [number, number.replaceAll(' ', ''), 'Mustermann', 'Hauptstr']) {
    expect(storedText).not.toContain(secret);
  }
});
