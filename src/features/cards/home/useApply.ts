import { push } from '@/navigation';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { requireProof } from '@/views/withdrawals';
import { useHasPassedIdentity } from './IdentityNotice';

const WORDS = { title: 'assets_securityTip', tips: 'assets_securityVerificationTip' };

/** The way to the shop, for those who may go it; `apply` is undefined for the others. */
export function useApply() {
  const hasPassed = useHasPassedIdentity();
  const { isBusy, run } = useBusy();
  const apply = () =>
    void run(async () => {
      if (await requireProof(WORDS)) void push('/zIzavShopScreen');
    });
  return { apply: hasPassed ? apply : undefined, isBusy };
}
