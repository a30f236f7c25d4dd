import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { coinStore } from '@/data/markets/coins/coinStore';
import { openExchange } from '@/net/http/testing/openExchange';
import { runTurnstile } from '@/platform/captcha';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { passCaptcha } from '.';

type InitGeetest = (options: object, onCreated: (captcha: object) => void) => void;

let exchange: Awaited<ReturnType<typeof openExchange>>;
beforeEach(async () => {
  exchange = await openExchange();
  await render(<OverlayHost />);
});

const setRequiredCaptcha = (verificationType: string) =>
  coinStore.setState({ switches: { verificationType } });

test('returns the five fields of the interactive captcha, and an error if the user closes it', async () => {
  setRequiredCaptcha('2');
  const passed = passCaptcha();
  await page.getByRole('button', { name: '点击完成验证' }).click();
  expect((await passed).data).toEqual({
    captcha_output: expect.any(String),
    pass_token: expect.any(String),
    gen_time: expect.any(String),
    lot_number: expect.any(String),
    captcha_id: 'sandbox-captcha',
    verificationType: '2',
  });

  const closed = passCaptcha();
  await page.getByRole('button', { name: '关闭' }).click();
  expect(await closed).toMatchObject({ data: null, msg: '极验验证失败' });
});

test("ignores invalid settings of the captcha service that isn't used", async () => {
  setRequiredCaptcha('2');
  const path = '/spot/api/geetest/v4/tartCaptcha';
  const data = { geetest: { gt: 'sandbox-captcha' }, cloudflare: '' };
  await exchange.beginScenario('default', { responses: [{ path, code: '0', data }] });
  const passed = passCaptcha();
  await page.getByRole('button', { name: '点击完成验证' }).click();
  expect((await passed).data).toMatchObject({ verificationType: '2' });
});

test('removes a solved captcha only once, even though closing its window removes it as well', async () => {
  setRequiredCaptcha('2');
  const destroy = vi.fn();
  let init: InitGeetest = () => {};
  Object.defineProperty(globalThis, 'initGeetest4', {
    configurable: true,
    get: (): InitGeetest => (options, onCreated) =>
      init(options, (captcha) => onCreated(Object.assign(captcha, { destroy }))),
    // The script of the captcha service sets this variable.
    set: (originalInit: InitGeetest) => {
      init = originalInit;
    },
  });
  const passed = passCaptcha();
  await page.getByRole('button', { name: '点击完成验证' }).click();
  await passed;
  await expect.poll(() => appBackLayer.isEmpty).toBe(true);
  expect(destroy).toHaveBeenCalledOnce();
  Reflect.deleteProperty(globalThis, 'initGeetest4');
});

test('closes the captcha on the back gesture, and nothing else', async () => {
  setRequiredCaptcha('2');
  const closed = passCaptcha();
  const captchaButton = page.getByRole('button', { name: '点击完成验证' });
  await expect.element(captchaButton).toBeVisible();
  expect(appBackLayer.pressBack()).toBe(true);
  expect(await closed).toMatchObject({ data: null });
  await expect.element(captchaButton).not.toBeInTheDocument();
  expect(appBackLayer.isEmpty).toBe(true);
});

test('shows that the captcha is loading, and lets the user cancel it', async () => {
  setRequiredCaptcha('2');
  vi.useFakeTimers({ toFake: ['Date'] });
  Object.defineProperty(globalThis, 'initGeetest4', {
    configurable: true,
    get: (): InitGeetest => () => {},
    set: () => {},
  });
  onTestFinished(() => {
    vi.useRealTimers();
    Reflect.deleteProperty(globalThis, 'initGeetest4');
  });
  const closed = passCaptcha();
  const findBlockedDialog = () => document.querySelector('[inert] dialog[open]');
  await expect.poll(findBlockedDialog).not.toBeNull();
  vi.setSystemTime(Date.now() + LATE_AFTER_MS);
  appBackLayer.pressBack();
  expect(await closed).toMatchObject({ data: null });
  await expect.poll(() => document.querySelector('[inert], dialog')).toBeNull();
});

test('lets the user cancel a captcha that has no window of its own', async () => {
  setRequiredCaptcha('3');
  Object.defineProperty(globalThis, 'turnstile', {
    configurable: true,
    get: () => ({
      render(_container: HTMLElement, options: Record<string, () => void>) {
        options['before-interactive-callback']?.();
        return 'widget';
      },
      remove() {},
    }),
    set: () => {},
  });
  onTestFinished(() => void Reflect.deleteProperty(globalThis, 'turnstile'));
  const closed = passCaptcha();
  await page.getByRole('button', { name: '取消' }).click();
  expect(await closed).toMatchObject({ data: null });
  await expect.poll(() => document.querySelector('[inert], dialog')).toBeNull();
});

test('shows no captcha if the user has left while its script was loading', async () => {
  const signal = AbortSignal.abort();
  expect(await runTurnstile({ siteKey: 'a', signal, onInteraction() {} })).toBeNull();
});

test('chooses a captcha at random if the exchange accepts both', async () => {
  setRequiredCaptcha('0');
  vi.spyOn(Math, 'random').mockReturnValueOnce(0.9);
  expect((await passCaptcha()).data).toEqual({
    cloudFlareToken: expect.any(String),
    verificationType: '3',
  });
  vi.spyOn(Math, 'random').mockReturnValueOnce(0.1);
  const passed = passCaptcha();
  await page.getByRole('button', { name: '点击完成验证' }).click();
  expect((await passed).data?.verificationType).toBe('2');
});

test("uses the available captcha if it isn't known which one is required", async () => {
  coinStore.setState({ switches: {} });
  const info = { path: '/spot/api/common/public_info_v7', code: '500', data: null, times: 9 };
  const services = { cloudflare: { siteKey: 'a' } };
  const captcha = { path: '/spot/api/geetest/v4/tartCaptcha', code: '0', data: services };
  await exchange.beginScenario('default', { responses: [info, captcha] });
  expect((await passCaptcha()).data?.verificationType).toBe('3');
});

test.each([
  ['2', { cloudflare: { siteKey: 'a' } }, '验证失败'],
  ['9', { geetest: { gt: 'a' } }, '验证失败'],
  ['3', { cloudflare: {} }, '无效的验证配置'],
])("shows no captcha if the required one (%s) isn't available", async (kind, data, msg) => {
  setRequiredCaptcha(kind);
  const path = '/spot/api/geetest/v4/tartCaptcha';
  await exchange.beginScenario('default', { responses: [{ path, code: '0', data }] });
  expect(await passCaptcha()).toMatchObject({ data: null, msg });
});
