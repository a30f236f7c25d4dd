import { type ApiResult, isLost } from '@/net/http';

/** A lost answer says nothing of what was saved: it has succeeded if it can be found now. */
export async function foundIfLost(
  result: ApiResult<unknown>,
  isFound: () => Promise<boolean>,
): Promise<ApiResult<unknown>> {
  if (!isLost(result) || !(await isFound())) return result;
  return { ...result, code: '0', msg: '', succ: true };
}
