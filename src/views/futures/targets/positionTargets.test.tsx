import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type FuturesPosition, isWholePosition, positionList } from '@/data/futures/account';
import { isTargetOf, settingTargets, useFuturesTriggerOrders } from '@/data/futures/orders';
import { findSymbol, reloadSymbols } from '@/data/markets';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { AccountView } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { PositionTargets } from './PositionTargets';

function Prices({ position }: { readonly position: FuturesPosition }) {
  const targets = useFuturesTriggerOrders()?.filter(isTargetOf(position));
  return <output>{targets?.map(({ triggerPrice }) => triggerPrice).join(' ')}</output>;
}

test.each([
  { before: null, name: 'sets' },
  { before: '1900', name: 'moves' },
])('a stop that another device $name stays when a target is added', async ({ before }) => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  await exchange.begin('futures positions');
  const positions = (await positionList.load())?.filter(isWholePosition);
  const position = positions?.find(({ symbol }) => symbol === 'ETHUSDT');
  const contract = position && findSymbol('future', position.symbol);
  if (!contract) throw new Error('no position');

  const setStop = (triggerPrice: string) => {
    const stop = { kind: 'stopLoss', triggerPrice, basis: 'latest', price: null } as const;
    const { path, body, read } = settingTargets(position, [
      { ...stop, volume: position.positionVolume, isForPart: false },
    ]);
    return post(path, { body, read });
  };
  if (before) await setStop(before);

  const onDone = vi.fn();
  await render(
    <AccountView>
      <PositionTargets position={position} contract={contract} onDone={onDone} />
      <Prices position={position} />
    </AccountView>,
  );
  await page.getByRole('textbox', { name: '止盈触发价' }).fill('9000');
  await setStop('2000');
  await expect.element(page.getByRole('status')).toHaveTextContent('2000');

  await page.getByRole('button', { name: '确认' }).click();
  await expect.poll(() => onDone.mock.calls.length).toBe(1);
  await expect.element(page.getByRole('status')).toHaveTextContent(/9000/);
  await expect.element(page.getByRole('status')).toHaveTextContent(/2000/);
});
