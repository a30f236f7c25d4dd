import { l10nTranslate } from '@/texts';
import { responseIsSuccess } from './ApiResult';
import { isToldAlready } from './reactToCodes';

/** An answer, or the refusal that a change comes back with. */
type Answer = { readonly code: string } & ({ readonly msg: string } | { readonly message: string });

/**
 * Why a request has come to nothing, for the user: `showToast(reasonOf(answer))`. Where the exchange gives
 * no reason, it is `otherwise`, or that something went wrong. What a success says is no reason: where one
 * lacks its data, only `otherwise` is told. Empty for who has been told another way, or has gone on.
 */
export function reasonOf(answer: Answer, otherwise?: string): string {
  if (responseIsSuccess(answer)) return otherwise ?? '';
  const message = 'msg' in answer ? answer.msg : answer.message;
  if (message || answer.code === '-1' || isToldAlready(answer.code)) return message;
  return otherwise ?? l10nTranslate('common_unknownError');
}
