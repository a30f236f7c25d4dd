import { Refusal } from './route';

const refusal = (code: string, en: string, zh: string) => () => new Refusal(code, { en, zh });

/** All the ways in which the exchange says no: `throw refusals.insufficientBalance()`. */
export const refusals = {
  insufficientBalance: refusal('31010', 'Insufficient balance', '余额不足'),
};
