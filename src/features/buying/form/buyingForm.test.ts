import { expect, test } from 'vitest';
import {
  INITIAL_BUYING_STATE,
  startPaymentStep,
  stepBack,
  withChoice,
  withQuote,
} from './buyingForm';

const payment = (currency: string) => ({ currency, pay_way_code: '1', pay_way_name: '' });
const coin = (crypto: string, network: string) => ({ crypto, network, icon: '', buy_enable: 1 });

test('preselects US dollars, and USDT on the cheapest network, if they are available', () => {
  const [euro, dollar] = [payment('EUR'), payment('usd')];
  const [dear, cheap] = [coin('USDT', 'ETH'), coin('USDT', 'TRX')];
  expect(startPaymentStep(INITIAL_BUYING_STATE, [euro, dollar], [dear, cheap])).toMatchObject({
    payment: dollar,
    coin: cheap,
  });
  expect(startPaymentStep(INITIAL_BUYING_STATE, [euro], [dear])).toMatchObject({
    payment: null,
    coin: null,
  });
});

test('keeps the choice but clears the amount and the disclaimer when going back from the quote', () => {
  const second = startPaymentStep(INITIAL_BUYING_STATE, [payment('USD')], [coin('USDT', 'TRX')]);
  const quote = { cryptoPrice: '1', cryptoQuantity: '100', rampFee: null };
  const last = { ...second, currentStep: 'paymentDetail' as const, quote };
  expect(stepBack({ ...last, amount: '100', readDisclaimer: true })).toEqual(second);
  expect(stepBack(second)).toEqual(INITIAL_BUYING_STATE);
});

test('discards the quote when the user chooses something else', () => {
  const [dollar, tether, bitcoin] = [payment('USD'), coin('USDT', 'TRX'), coin('BTC', 'BTC')];
  const second = {
    ...startPaymentStep(INITIAL_BUYING_STATE, [dollar], [tether, bitcoin]),
    amount: '100',
  };
  const quote = { cryptoPrice: '1', cryptoQuantity: '100', rampFee: null };
  const last = withQuote(second, { payment: dollar, coin: tether, amount: '100' }, quote);
  expect(last).toMatchObject({ currentStep: 'paymentDetail', quote });
  expect(withChoice(last, { coin: tether })).toBe(last);
  expect(withChoice({ ...last, readDisclaimer: true }, { coin: bitcoin })).toEqual({
    ...second,
    coin: bitcoin,
  });
  const service = { name: 'Other', logo: '', status: 1 };
  expect(withChoice(second, { service })).toEqual({ ...INITIAL_BUYING_STATE, service });
});
