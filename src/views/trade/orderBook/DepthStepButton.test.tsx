import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import type { MarketSymbol, SymbolRef } from '@/data/markets';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { useDepthStep } from './DepthStepButton';

const STEPS = { BTCUSDT: ['0.01', '0.1', '1'], PEPEUSDT: ['0.00000001', '0.0000001'] };

test.each(['spot', 'future'] as const)(
  'starts each %s symbol with its finest step',
  async (market) => {
    const symbols = Object.entries(STEPS).map(
      ([symbol, depthSteps]) => ({ market, symbol, depthSteps }) as unknown as MarketSymbol,
    );
    publishSymbols(market, symbols, ['USDT']);
    const symbolRefOf = (symbol: string): SymbolRef => ({ market, symbol });
    const { result, rerender, act } = await renderHook(
      (props) => useDepthStep(props ?? symbolRefOf('BTCUSDT')),
      { initialProps: symbolRefOf('BTCUSDT') },
    );
    await act(() => result.current.choose('1'));
    expect(result.current.step).toBe('1');
    await rerender(symbolRefOf('PEPEUSDT'));
    expect(result.current.step).toBe('0.00000001');
    await rerender(symbolRefOf('BTCUSDT'));
    expect(result.current.step).toBe('0.01');
  },
);
