import { useQuery } from '@tanstack/react-query';
import { usePage } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { PasskeyHint, PasskeyPicture, useCanUsePasskeys } from '@/views/security/passkeys';
import { addPasskey, changePasskeyName, removePasskey } from '../passkeys/managePasskey';
import { PasskeyIntro } from '../passkeys/PasskeyIntro';
import { PasskeyRow } from '../passkeys/PasskeyRow';
import { type Passkey, passkeysQuery } from '../passkeys/passkeysQuery';

interface PasskeyHomeScreenProps {
  /**
   * Whether an action is waiting for a verification. The page then has a button to verify with a
   * passkey, or in another way if the user has none.
   */
  readonly needToVerify: boolean;
  /** Explains what the verification is for. Empty if there is none. */
  readonly reason: string;
}

export function PasskeyHomeScreen({ needToVerify, reason }: PasskeyHomeScreenProps) {
  const t = useText();
  const { close } = usePage<'/passkeyHomeScreen'>();
  const query = useQuery(passkeysQuery);
  const { data: passkeys, isError, refetch } = query;
  const canAdd = useCanUsePasskeys();
  const { isBusy: isAdding, run } = useBusy();
  const hasPasskeys = passkeys !== undefined && passkeys.length > 0;

  const reloadAfter = async (change: Promise<boolean | undefined>) => {
    if (await change) void refetch();
  };

  const emptyState = (
    <div className="space-y-6 py-4">
      <PasskeyPicture waiting={isAdding} />
      <PasskeyIntro />
      {canAdd && <PasskeyHint />}
    </div>
  );
  const canVerify = needToVerify && hasPasskeys;
  const showsAddButton = canAdd && (isError || passkeys !== undefined);
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      bar={
        <NavigationBar
          title={t(needToVerify ? 'common_safetyVerification' : 'mine_passkeyTitle')}
        />
      }
      footer={
        (showsAddButton || needToVerify) && (
          <div className="space-y-2">
            {canVerify && <Button label={t('mine_goVerify')} onClick={() => close('verify')} />}
            {showsAddButton && (
              <Button
                label={t(hasPasskeys ? 'mine_passkeyAddOther' : 'mine_passkeyAdd')}
                kind={canVerify ? 'tonal' : 'filled'}
                loading={isAdding}
                onClick={() => reloadAfter(run(addPasskey))}
              />
            )}
            {/* Also displayed if the passkeys can't be loaded, as an action is waiting for the verification. */}
            {needToVerify && !hasPasskeys && (
              <Button
                kind="tonal"
                label={t('mine_passkeyOtherAuthMethod')}
                onClick={() => close('otherWay')}
              />
            )}
          </div>
        )
      }
    >
      {reason && (
        <div className="pt-3">
          <TipsBar>{reason}</TipsBar>
        </div>
      )}
      {canAdd === false && (
        <div className="pt-3">
          <TipsBar>{t('mine_passkeyDeviceNotSupported')}</TipsBar>
        </div>
      )}
      <LoadState of={query} loading={<RowListSkeleton rows={3} />} empty={emptyState}>
        {(list) => (
          <PasskeyList
            passkeys={list}
            onRename={(passkey) => reloadAfter(changePasskeyName(passkey))}
            onRemove={(passkey) => reloadAfter(removePasskey(passkey))}
          />
        )}
      </LoadState>
    </PageFrame>
  );
}

interface PasskeyListProps {
  passkeys: readonly Passkey[];
  onRename: (passkey: Passkey) => void;
  onRemove: (passkey: Passkey) => void;
}

const PasskeyList = ({ passkeys, onRename, onRemove }: PasskeyListProps) => (
  <ul className="space-y-3 py-4">
    {passkeys.map((passkey) => (
      <PasskeyRow
        key={`${passkey.id} ${passkey.credentialId}`}
        passkey={passkey}
        onRename={() => onRename(passkey)}
        onRemove={() => onRemove(passkey)}
      />
    ))}
  </ul>
);
