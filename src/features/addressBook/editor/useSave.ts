import { usePage } from '@/navigation';
import { type ApiResult, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type SecurityProof, verifyAction } from '@/views/security/verification';

/** Saves what an editor holds, and closes it with `true` once the exchange has agreed. */
export function useSave() {
  const t = useText();
  const { close } = usePage();
  const { isBusy, run } = useBusy();
  const finish = () => {
    showToast(t('common_success'), 'success');
    close(true);
  };
  return {
    isBusy,
    /** For whatever money may follow. */
    saveWithProof: (isNew: boolean, send: (proof: SecurityProof) => Promise<ApiResult<unknown>>) =>
      void run(async () => {
        const action = isNew ? 'addWithdrawAddress' : 'editWithdrawAddress';
        if (await verifyAction(action, send)) finish();
      }),
    /** For a mere remark. */
    save: (send: () => Promise<ApiResult<unknown>>) =>
      void run(async () => {
        const result = await send();
        if (responseIsSuccess(result)) finish();
        else showToast(result.msg);
      }),
  };
}
