import { useQuery } from '@tanstack/react-query';
import { push, type ScreenProps, usePage } from '@/navigation';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { hasPasskey, SIGNED_IN_USER } from '@/views/security/passkeys';
import {
  approveScannedOperation,
  declineScannedOperation,
} from '../operations/approveScannedOperation';
import { canBeApproved } from '../operations/Operation';
import { OperationDetails } from '../operations/OperationDetails';

/** Asks the user to approve or decline an operation that was started on another device. */
export function ScannedOperationScreen({
  verificationModel,
  scanQrcodeString,
}: ScreenProps<'/dwQrBiometricVerificationScreen'>) {
  const t = useText();
  const { close } = usePage();
  const { isBusy, run } = useBusy();
  // Reloaded whenever the page is displayed again, as the user may have added a passkey in the
  // meantime.
  const { data: userHasPasskey = true } = useQuery({
    queryKey: ['hasPasskey'],
    queryFn: () => hasPasskey(SIGNED_IN_USER),
    staleTime: 0,
  });

  async function approve() {
    if (await approveScannedOperation(verificationModel, scanQrcodeString)) close();
  }
  async function decline() {
    close();
    const response = await declineScannedOperation(scanQrcodeString);
    if (!responseIsSuccess(response)) return showToast(failureMessageOf(response));
    showToast(t('assets_verificationCanceled'), 'success');
  }

  return (
    <PageFrame
      bar={<NavigationBar title={t('common_confirmOperation')} />}
      footer={
        <div className="space-y-2">
          {canBeApproved(verificationModel) &&
            (userHasPasskey ? (
              <Button
                label={t('assets_passkeyAuthentication')}
                loading={isBusy}
                onClick={() => run(approve)}
              />
            ) : (
              <Button label={t('mine_passkeyAdd')} onClick={() => push('/passkeyHomeScreen')} />
            ))}
          <Button
            kind="tonal"
            label={t('assets_exitAuthentication')}
            onClick={isBusy ? undefined : decline}
          />
        </div>
      }
    >
      <div className="py-4">
        <OperationDetails operation={verificationModel} />
      </div>
    </PageFrame>
  );
}
