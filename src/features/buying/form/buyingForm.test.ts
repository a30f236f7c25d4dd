/*
 * Checks the pure state functions of the purchase form without rendering anything: preselection,
 * stepping back, and when a quote is stored or dropped. States are built by running the functions
 * in the order the form does.
 */
import { expect, test } from 'vitest';
import {
  INITIAL_BUYING_STATE,
  startPaymentStep,
  stepBack,
  withChoice,
  withQuote,
} from './buyingForm';

/**
 * Each call creates a new object. The form compares choices by identity, so tests must reuse the
 * same object where they mean the same choice.
 */
const payment = (currency: string) => ({ currency, pay_way_code: '1', pay_way_name: '' });
const coin = (crypto: string, network: string) => ({ crypto, network, icon: '', buy_enable: 1 });

test('preselects US dollars, and USDT on the cheapest network, if they are available', () => {
  // The match comes second and in lower case, so taking the first entry or comparing case would
  // fail.
  const [euro, dollar] = [payment('EUR'), payment('usd')];
  const [expensive, cheap] = [coin('USDT', 'ETH'), coin('USDT', 'TRX')];
  expect(startPaymentStep(INITIAL_BUYING_STATE, [euro, dollar], [expensive, cheap])).toMatchObject({
    payment: dollar,
    coin: cheap,
  });
  // USDT on ETH alone isn't preselected: the coin needs both usd in its name and trx in its
  // network.
  expect(startPaymentStep(INITIAL_BUYING_STATE, [euro], [expensive])).toMatchObject({
    payment: null,
    coin: null,
  });
});

test('keeps the choice but clears the amount and the disclaimer when going back from the quote', () => {
  const secondStep = startPaymentStep(
    INITIAL_BUYING_STATE,
    [payment('USD')],
    [coin('USDT', 'TRX')],
  );
  const quote = { cryptoPrice: '1', cryptoQuantity: '100', rampFee: null };
  const lastStep = { ...secondStep, currentStep: 'paymentDetail' as const, quote };
  expect(stepBack({ ...lastStep, amount: '100', readDisclaimer: true })).toEqual(secondStep);
  expect(stepBack(secondStep)).toEqual(INITIAL_BUYING_STATE);
});

test('discards the quote when the user chooses something else', () => {
  const [dollar, tether, bitcoin] = [payment('USD'), coin('USDT', 'TRX'), coin('BTC', 'BTC')];
  const secondStep = {
    ...startPaymentStep(INITIAL_BUYING_STATE, [dollar], [tether, bitcoin]),
    amount: '100',
  };
  const quote = { cryptoPrice: '1', cryptoQuantity: '100', rampFee: null };
  const lastStep = withQuote(secondStep, { payment: dollar, coin: tether, amount: '100' }, quote);
  expect(lastStep).toMatchObject({ currentStep: 'paymentDetail', quote });
  // toBe demands the identical state object: choosing the same coin again must not drop the quote.
  expect(withChoice(lastStep, { coin: tether })).toBe(lastStep);
  // The amount of 100 stays, while quote and accepted disclaimer are gone.
  expect(withChoice({ ...lastStep, readDisclaimer: true }, { coin: bitcoin })).toEqual({
    ...secondStep,
    coin: bitcoin,
  });
  const service = { name: 'Other', logo: '', status: 1 };
  expect(withChoice(secondStep, { service })).toEqual({ ...INITIAL_BUYING_STATE, service });
});
