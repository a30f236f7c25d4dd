import { push } from '@/navigation';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { requireProof } from '@/views/withdrawals';
import { useIdentityCheck } from './useIdentityCheck';

const WORDS = { title: 'assets_securityTip', tips: 'assets_securityVerificationTip' };

/** The way to the shop; `apply` is undefined for those who are known not to be let in. */
export function useApply(onLeave = () => {}) {
  const { hasPassed, ensurePassed } = useIdentityCheck();
  const { isBusy, run } = useBusy();
  const apply = () =>
    void run(async () => {
      if (!(await ensurePassed()) || !(await requireProof(WORDS))) return;
      onLeave();
      void push('/zIzavShopScreen');
    });
  return { apply: hasPassed === false ? undefined : apply, isBusy };
}
