import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  isNamedLike,
  type KnownPayee,
  payeeCheckQuery,
  renamingRecentPayee,
  savingPayee,
} from '@/data/addressBook';
import type { PageArguments } from '@/navigation';
import { untilLoaded } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ContactField, type ContactState, TrustSwitch, useContact } from '@/views/addressBook';
import { proveFor } from '@/views/security/verification';
import { RemarkField } from '../editor/RemarkField';
import { useSave } from '../editor/useSave';

const REMARK_LENGTH = 30;

/**
 * Each user is saved once: whoever is there already is told before the user proves anything. While
 * nobody knows, nothing is saved.
 */
function useUnsaved(state: ContactState, present: KnownPayee | undefined): ContactState {
  const { contact, payee } = state;
  const isPresent =
    present?.uid && payee?.uid ? payee.uid === present.uid : isNamedLike(present ?? null, contact);
  const isOther = payee !== null && !isPresent;
  const { data, failureCount } = useQuery({
    ...payeeCheckQuery(contact),
    ...untilLoaded,
    enabled: isOther,
  });
  if (!isOther) return state;
  if (!data) {
    const problem = failureCount > 0 ? 'common_networkError' : null;
    return { ...state, payee: null, problem, isChecking: true };
  }
  const exists = data.isAccepted && data.verdict?.exists;
  return exists ? { ...state, payee: null, problem: 'assets_dwAddressAlreadyExists' } : state;
}

/** Adds another user who was found and isn't in the list yet, or changes one who is. */
export function PayeeScreen({ address: present }: PageArguments<'/dwAddInnerAddressScreen'>) {
  const t = useText();
  const state = useUnsaved(
    useContact(present ?? undefined, present ?? undefined),
    present ?? undefined,
  );
  const [remark, setRemark] = useState(present?.remark ?? '');
  const [isTrusted, setTrusted] = useState(present?.isTrusted ?? false);
  const { isBusy, save: send } = useSave();
  const save = () => {
    const entry = { ...state.contact, remark: remark.trim(), isTrusted };
    void send(
      savingPayee(present?.id ?? null, entry),
      proveFor(present ? 'editWithdrawAddress' : 'addWithdrawAddress'),
    );
  };
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t(present ? 'assets_editAddressPageTitle' : 'assets_dwAddAddressPageTitle')}
        />
      }
      footer={
        <Button
          label={t(present ? 'common_confirm' : 'assets_confirmAdd')}
          loading={isBusy}
          onClick={state.payee ? save : undefined}
        />
      }
    >
      <div className="flex flex-col gap-4 py-3">
        <ContactField state={state} />
        <RemarkField value={remark} onChange={setRemark} maxLength={REMARK_LENGTH} />
        <Card className="px-4">
          <TrustSwitch
            title={t('assets_payeeVerifyFreeTips')}
            checked={isTrusted}
            onChange={setTrusted}
          />
        </Card>
      </div>
    </PageFrame>
  );
}

/** Of somebody who was paid lately, the remark. */
export function RecentPayeeScreen({ withdrawal }: { readonly withdrawal: KnownPayee }) {
  const t = useText();
  const [remark, setRemark] = useState(withdrawal.remark);
  const { isBusy, save } = useSave();
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_editAddressPageTitle')} />}
      footer={
        <Button
          label={t('common_confirm')}
          loading={isBusy}
          onClick={() => save(renamingRecentPayee(withdrawal, remark.trim()))}
        />
      }
    >
      <div className="flex flex-col gap-4 py-3">
        <ContactField state={useContact(withdrawal, withdrawal)} disabled />
        <RemarkField value={remark} onChange={setRemark} maxLength={REMARK_LENGTH} />
      </div>
    </PageFrame>
  );
}
