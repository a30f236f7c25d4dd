/*
 * Lets the user save another exchange user as a payee, edit a saved payee, or change just the
 * remark of one paid recently. The full form reads its contact from `useContactField` and passes
 * that state through `useDuplicateCheck`, which sets `payee` to null while saving must wait. The
 * confirm button has a handler only when `payee` is set, so this one value decides whether
 * anything can be sent. Both screens send through `useSave`, but only the full form also hands
 * over a verification step.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  isSameContact,
  type KnownPayee,
  payeeCheckQuery,
  renameRecentPayeeAction,
  savePayeeAction,
} from '@/data/addressBook';
import type { ScreenProps } from '@/navigation';
import { retryUntilLoaded } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ContactField, type ContactState, TrustSwitch, useContactField } from '@/views/addressBook';
import { verifyForAction } from '@/views/security/verification';
import { RemarkField } from '../editor/RemarkField';
import { useSave } from '../editor/useSave';

const REMARK_LENGTH = 30;

/**
 * Shows an error if the entered user is already in the address book, before any verification is
 * needed. Saving is blocked until the exchange has confirmed that they aren't.
 */
function useDuplicateCheck(state: ContactState, saved: KnownPayee | undefined): ContactState {
  const { contact, payee } = state;
  // Uids decide when both sides have one: a saved uid of 7 matches an entered payee with uid 7,
  // even if the contact was typed differently. Otherwise the contacts themselves are compared.
  const isSavedPayee =
    saved?.uid && payee?.uid ? payee.uid === saved.uid : isSameContact(saved ?? null, contact);
  // With no payee found yet there is nobody to look up, so the query below stays off.
  const isDifferentPayee = payee !== null && !isSavedPayee;
  // `enabled` comes after the spreads so that neither of them can override it.
  const { data, failureCount } = useQuery({
    ...payeeCheckQuery(contact),
    ...retryUntilLoaded,
    enabled: isDifferentPayee,
  });
  // An unchanged payee skips the check, as it would otherwise be reported as a duplicate of itself
  // while its remark is edited.
  if (!isDifferentPayee) return state;
  // Until an answer arrives, `payee` is withheld. The first attempt shows no error; after a failed
  // one the network error appears while the checking state stays on.
  if (!data) {
    const problem = failureCount > 0 ? 'common_networkError' : null;
    return { ...state, payee: null, problem, isChecking: true };
  }
  const exists = data.isAccepted && data.details?.exists;
  return exists ? { ...state, payee: null, problem: 'assets_dwAddressAlreadyExists' } : state;
}

/** Adds another user to the address book, or edits a saved one. */
export function PayeeScreen({ address: saved }: ScreenProps<'/dwAddInnerAddressScreen'>) {
  const t = useText();
  const savedPayee = saved ?? undefined;
  const state = useDuplicateCheck(useContactField(savedPayee, savedPayee), savedPayee);
  const [remark, setRemark] = useState(saved?.remark ?? '');
  const [isTrusted, setTrusted] = useState(saved?.isTrusted ?? false);
  const { isBusy, save: send } = useSave();
  const save = () => {
    // The remark is trimmed only here, so spaces can still be typed in the field.
    const entry = { ...state.contact, remark: remark.trim(), isTrusted };
    void send(
      savePayeeAction(saved?.id ?? null, entry),
      verifyForAction(saved ? 'editWithdrawAddress' : 'addWithdrawAddress'),
    );
  };
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t(saved ? 'assets_editAddressPageTitle' : 'assets_dwAddAddressPageTitle')}
        />
      }
      footer={
        <Button
          label={t(saved ? 'common_confirm' : 'assets_confirmAdd')}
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

/** Edits the remark of a user who was paid recently. */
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
          onClick={() => save(renameRecentPayeeAction(withdrawal, remark.trim()))}
        />
      }
    >
      <div className="flex flex-col gap-4 py-3">
        <ContactField state={useContactField(withdrawal, withdrawal)} disabled />
        <RemarkField value={remark} onChange={setRemark} maxLength={REMARK_LENGTH} />
      </div>
    </PageFrame>
  );
}
