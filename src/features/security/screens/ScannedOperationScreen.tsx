import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type PageArguments, push, usePage } from '@/navigation';
import { responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { hasPasskey } from '@/views/passkeys';
import {
  approveScannedOperation,
  declineScannedOperation,
} from '../operations/answerScannedOperation';
import { OperationDetails } from '../operations/OperationDetails';

/** Something that was begun on another device waits for the user's consent here. */
export function ScannedOperationScreen({
  verificationModel,
  scanQrcodeString,
}: PageArguments<'/dwQrBiometricVerificationScreen'>) {
  const t = useText();
  const { close } = usePage();
  const [isBusy, setBusy] = useState(false);
  // Asked again whenever the page comes back into view: a passkey may have been added meanwhile.
  const { data: canApprove = true } = useQuery({
    queryKey: ['hasPasskey'],
    queryFn: () => hasPasskey(null),
    staleTime: 0,
  });

  async function approve() {
    setBusy(true);
    const result = await approveScannedOperation(scanQrcodeString);
    setBusy(false);
    if (result === 'noProof') return showToast(t('assets_dwQrVerificationFailed'));
    if (!responseIsSuccess(result)) return showToast(result.msg);
    showToast(t('assets_dwQrVerificationSuccess'), 'success');
    close();
  }
  function decline() {
    void declineScannedOperation(scanQrcodeString);
    close();
    showToast(t('assets_verificationCanceled'), 'success');
  }

  return (
    <PageFrame
      bar={<NavigationBar title={t('common_confirmOperation')} />}
      footer={
        <div className="space-y-2">
          {canApprove ? (
            <Button label={t('assets_passkeyAuthentication')} loading={isBusy} onClick={approve} />
          ) : (
            <Button label={t('mine_passkeyAdd')} onClick={() => push('/passkeyHomeScreen')} />
          )}
          <Button kind="tonal" label={t('assets_exitAuthentication')} onClick={decline} />
        </div>
      }
    >
      <div className="py-4">
        <OperationDetails operation={verificationModel} />
      </div>
    </PageFrame>
  );
}
