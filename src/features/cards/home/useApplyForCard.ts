import { push } from '@/navigation';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { ensureHasVerificationMethod, SECURITY_TIP_TEXTS } from '@/views/withdrawals';
import { useIdentityCheck } from './useIdentityCheck';

/**
 * Returns `apply`, which opens the card shop. Undefined if the user is known not to have passed the
 * identity verification.
 */
export function useApplyForCard(onLeave = () => {}) {
  const { hasPassed, ensurePassed } = useIdentityCheck();
  const { isBusy, run } = useBusy();
  const apply = () =>
    void run(async () => {
      if (!(await ensurePassed()) || !(await ensureHasVerificationMethod(SECURITY_TIP_TEXTS)))
        return;
      onLeave();
      void push('/zIzavShopScreen');
    });
  return { apply: hasPassed === false ? undefined : apply, isBusy };
}
