import { expect, test } from 'vitest';
import { FIRST_STEP, secondStep, stepBack, withChoice, withQuote } from './buyingForm';

const payment = (currency: string) => ({ currency, pay_way_code: '1', pay_way_name: '' });
const coin = (crypto: string, network: string) => ({ crypto, network, icon: '', buy_enable: 1 });

test('dollars are chosen first, over the cheapest network, where they are sold', () => {
  const [euro, dollar] = [payment('EUR'), payment('usd')];
  const [dear, cheap] = [coin('USDT', 'ETH'), coin('USDT', 'TRX')];
  expect(secondStep(FIRST_STEP, [euro, dollar], [dear, cheap])).toMatchObject({
    payment: dollar,
    coin: cheap,
  });
  expect(secondStep(FIRST_STEP, [euro], [dear])).toMatchObject({ payment: null, coin: null });
});

test('on the way back from the quote the choice stays, the amount and the disclaimer go', () => {
  const second = secondStep(FIRST_STEP, [payment('USD')], [coin('USDT', 'TRX')]);
  const quote = { cryptoPrice: '1', cryptoQuantity: '100', rampFee: null };
  const last = { ...second, currentStep: 'paymentDetail' as const, quote };
  expect(stepBack({ ...last, amount: '100', readDisclaimer: true })).toEqual(second);
  expect(stepBack(second)).toEqual(FIRST_STEP);
});

test('whoever chooses something else while the quote comes is asked for another one', () => {
  const [dollar, tether, bitcoin] = [payment('USD'), coin('USDT', 'TRX'), coin('BTC', 'BTC')];
  const second = { ...secondStep(FIRST_STEP, [dollar], [tether, bitcoin]), amount: '100' };
  const quote = { cryptoPrice: '1', cryptoQuantity: '100', rampFee: null };
  const last = withQuote(second, { payment: dollar, coin: tether, amount: '100' }, quote);
  expect(last).toMatchObject({ currentStep: 'paymentDetail', quote });
  expect(withChoice(last, { coin: tether })).toBe(last);
  expect(withChoice({ ...last, readDisclaimer: true }, { coin: bitcoin })).toEqual({
    ...second,
    coin: bitcoin,
  });
  const service = { name: 'Other', logo: '', status: 1 };
  expect(withChoice(second, { service })).toEqual({ ...FIRST_STEP, service });
});
