import { deviceTime } from '@/data/security';
import { optionalRecord, wholeNumber } from '@/lib/read';
import { post } from '@/net/http';

const MET = 1;

const readCheck = optionalRecord({
  verifyGeneralOrder: wholeNumber,
  verifyOutboundTransaction: wholeNumber,
  verifyContract: wholeNumber,
  verifyAssets: wholeNumber,
  verifyLeverOrder: wholeNumber,
});

type Check = ReturnType<typeof readCheck>;

const CONDITIONS: readonly (readonly [keyof Check, string])[] = [
  ['verifyGeneralOrder', 'mine_vGOrderRemind'],
  ['verifyOutboundTransaction', 'mine_vOTransactionRemind'],
  ['verifyContract', 'mine_vContractRemind'],
  ['verifyAssets', 'mine_vAssetsRemind'],
  ['verifyLeverOrder', 'mine_vLOrderRemind'],
];

export interface Condition {
  readonly isMet: boolean;
  /** Text key of the condition. */
  readonly title: string;
}

export const conditionsOf = (check: Check): readonly Condition[] =>
  CONDITIONS.map(([name, title]) => ({ isMet: check[name] === MET, title }));

export const requestCheck = () =>
  post('/spot/api/cancellation/verification', { body: { uaTime: deviceTime() }, read: readCheck });
