import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  fullAccountName,
  isSameContact,
  type KnownPayee,
  type PayeeContact,
  payeeActionKey,
  savedPayeeQuery,
} from '@/data/addressBook';
import { useSendingPhase } from '@/data/sending';
import { retryUntilLoaded } from '@/net/http';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import { type ContactState, useContactField } from '@/views/addressBook';

/**
 * Rejects a payee whose phone number or e-mail address belongs to another user than when it was
 * saved.
 */
function ofChosen(state: ContactState, chosen: KnownPayee | null): ContactState {
  const { payee } = state;
  const isOther = payee?.uid && chosen?.uid && chosen.uid !== payee.uid;
  return isOther ? { ...state, payee: null, problem: 'assets_payeeInformationHasChange' } : state;
}

/**
 * State of the payee field. The user types the payee or selects them from the address book. If the
 * selected entry is edited or deleted there, the field changes as well.
 */
export function usePayee(first?: PayeeContact) {
  const client = useQueryClient();
  const typed = useContactField(first);
  const { contact, payee } = typed;
  const [latest, setChosen] = useState<KnownPayee | null>(null);
  /**
   * What the selected entry was changed to: the new payee, or "" if the entry was deleted. Null if
   * nothing has changed.
   */
  const [corrected, setCorrected] = useState<string | null>(null);
  const chosen = isSameContact(latest, contact) ? latest : null;
  const id = chosen && !chosen.isRecent ? chosen.id : '';
  const { data: saved } = useQuery({
    ...savedPayeeQuery(id),
    ...retryUntilLoaded,
    enabled: id !== '',
  });
  const take = (known: KnownPayee) => {
    setChosen(known);
    typed.choose(known);
  };
  if (chosen && id !== '' && saved !== undefined && saved !== chosen) {
    if (saved) take(saved);
    else {
      setChosen(null);
      typed.setText('');
    }
    if (!saved || !isSameContact(chosen, saved)) setCorrected(saved ? fullAccountName(saved) : '');
  }
  /** While a change of the entry is pending, the payee may be outdated. */
  const isChanging = useSendingPhase(payeeActionKey(id)) !== undefined || saved === undefined;
  const isUnknown = id !== '' && isChanging;
  const isLate = useDelayedTrue(isUnknown);
  const problem = isLate ? 'common_networkError' : null;

  return {
    state: isUnknown
      ? { ...typed, payee: null, problem, isChecking: true }
      : ofChosen(typed, chosen),
    isCorrected: corrected === fullAccountName(contact),
    /** Selected address book entry, or null. Recent payees don't count. */
    saved: id === '' ? null : chosen,
    isTrusted: chosen?.isTrusted === true && chosen.uid !== '' && chosen.uid === payee?.uid,
    choose(known: KnownPayee) {
      // Recent payees have ids of their own, which don't match those of saved payees.
      if (!known.isRecent) client.setQueryData(savedPayeeQuery(known.id).queryKey, known);
      setCorrected(null);
      take(known);
    },
  };
}
