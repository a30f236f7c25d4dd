import { push } from '@/navigation';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { canProveOrTell, FOR_SAFETY } from '@/views/withdrawals';
import { useIdentityCheck } from './useIdentityCheck';

/** The way to the shop; `apply` is undefined for those who are known not to be let in. */
export function useApply(onLeave = () => {}) {
  const { hasPassed, ensurePassed } = useIdentityCheck();
  const { isBusy, run } = useBusy();
  const apply = () =>
    void run(async () => {
      if (!(await ensurePassed()) || !(await canProveOrTell(FOR_SAFETY))) return;
      onLeave();
      void push('/zIzavShopScreen');
    });
  return { apply: hasPassed === false ? undefined : apply, isBusy };
}
