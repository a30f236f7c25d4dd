import { deviceTime } from '@/data/security';
import { optionalRecord, wholeNumber } from '@/lib/read';
import { post } from '@/net/http';

const MET = 1;

const readDeletionCheck = optionalRecord({
  verifyGeneralOrder: wholeNumber,
  verifyOutboundTransaction: wholeNumber,
  verifyContract: wholeNumber,
  verifyAssets: wholeNumber,
  verifyLeverOrder: wholeNumber,
});

type DeletionCheck = ReturnType<typeof readDeletionCheck>;

const CONDITIONS: readonly (readonly [keyof DeletionCheck, string])[] = [
  ['verifyGeneralOrder', 'mine_vGOrderRemind'],
  ['verifyOutboundTransaction', 'mine_vOTransactionRemind'],
  ['verifyContract', 'mine_vContractRemind'],
  ['verifyAssets', 'mine_vAssetsRemind'],
  ['verifyLeverOrder', 'mine_vLOrderRemind'],
];

export interface DeletionCondition {
  readonly isMet: boolean;
  /** Text key of the condition. */
  readonly title: string;
}

export const conditionsOf = (check: DeletionCheck): readonly DeletionCondition[] =>
  CONDITIONS.map(([name, title]) => ({ isMet: check[name] === MET, title }));

export const requestDeletionCheck = () =>
  post('/spot/api/cancellation/verification', {
    body: { uaTime: deviceTime() },
    read: readDeletionCheck,
  });
