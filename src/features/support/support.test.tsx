/*
 * Drives the support page in a browser against a test exchange, to check that one question isn't
 * sent twice. Each test signs in, fills the form through writeQuestion, then switches the exchange
 * to a scenario and submits. The number shown afterwards tells the outcome: 1024 is expected, 1025
 * must be absent.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { avoidDoubleTap } from '@/ui-kit/testing/avoidDoubleTap';

const CREATE = '/spot/api/question/create_problem';

/**
 * Replaced before each test, so scenarios and questions of one test don't reach the next through
 * this variable.
 */
let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
});

/** Drafts outlast a test, so each test signs in as a different user. */
async function writeQuestion(email: string, text: string) {
  await signInTo(exchange, email);
  const app = await openApp('/personalFeedback');
  const submit = app.getByRole('button', { name: '提交' });
  const description = app.getByPlaceholder('请输入问题描述');
  await expect.element(submit).toBeDisabled();
  await description.fill(text);
  // Text alone isn't enough: the button stays disabled until a question type is chosen as well.
  await expect.element(submit).toBeDisabled();
  await app.getByRole('combobox', { name: '问题类型' }).click();
  await app.getByRole('button', { name: '账户与安全' }).click();
  await expect.element(submit).toBeEnabled();
  return { app, submit, description };
}

test('sends one question for two taps, and keeps the text after a refusal', async () => {
  const { app, submit, description } = await writeQuestion('demo@tembix.test', '收不到验证码');
  const responses = [{ path: CREATE, code: '9', msg: '请稍后再试' }];
  await exchange.beginScenario('default', { responses });
  await submit.click();
  await expect.element(app.getByText('请稍后再试')).toBeVisible();
  await expect.element(description).toHaveValue('收不到验证码');

  // Starting the scenario again without `responses` ends the refusal, so the text that was kept
  // can now be sent.
  await exchange.beginScenario('default');
  await avoidDoubleTap();
  await userEvent.dblClick(submit);
  await expect.element(app.getByText('编号: 1024')).toBeVisible();
  // query() looks once and doesn't wait, so this check has to come after 1024 has become visible;
  // earlier it would pass on an empty page.
  expect(app.getByText('编号: 1025').query()).toBeNull();
});

test('finds a question in the list if the response is missing, instead of sending it again', async () => {
  const { app, submit } = await writeQuestion('second@tembix.test', '提币多久到账？');
  await exchange.beginScenario('lost answers', { path: CREATE });
  await submit.click();
  await expect.element(app.getByText('编号: 1024')).toBeVisible();
  expect(app.getByText('编号: 1025').query()).toBeNull();
});
