/*
 * Checks in a browser, signed in to a test exchange, that a closed coin leads to a refusal and an
 * open one to the choice of a method.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createQueryClient } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { openDepositOrWithdrawal } from './openDepositOrWithdrawal';

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  // Dialogs opened from plain functions need this host to appear on the page.
  await render(<OverlayHost />);
});

test.each([
  ['deposit', 'LTC', '当前币种不支持充值'],
  ['withdraw', 'LTC', '当前币种不支持提取？'],
  ['deposit', 'BTC', '链上充值'],
] as const)(
  'offers ways to deposit or withdraw only if the coin allows it: %s %s',
  async (direction, coin, text) => {
    // Not awaited, because a refusal stays pending until the user answers it.
    void openDepositOrWithdrawal(createQueryClient(), direction, coin);
    await expect.element(page.getByText(text)).toBeVisible();
  },
);
