import type { ApiResult } from '@/net/http';
import { type VerificationItem, verifySecurity } from '@/views/verification';

/** Asks for one code; answers whether `confirm` got the exchange's consent with it. */
export async function askForCode(
  item: VerificationItem,
  confirm: (code: string) => Promise<ApiResult<unknown>>,
): Promise<boolean> {
  const passed = await verifySecurity({
    items: [item],
    submit: (fields) => confirm(Object.values(fields)[0] ?? ''),
  });
  return passed !== null;
}
