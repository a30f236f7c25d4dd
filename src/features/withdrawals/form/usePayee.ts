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
 * Rejects a payee whose phone number or email address belongs to another user than when it was
 * saved.
 */
function rejectChangedPayee(state: ContactState, selected: KnownPayee | null): ContactState {
  const { payee } = state;
  const isOther = payee?.uid && selected?.uid && selected.uid !== payee.uid;
  return isOther ? { ...state, payee: null, problem: 'assets_payeeInformationHasChange' } : state;
}

/**
 * State of the payee field. The user types the payee or selects them from the address book. If the
 * selected entry is edited or deleted there, the field changes as well.
 */
export function usePayee(initialContact?: PayeeContact) {
  const client = useQueryClient();
  const field = useContactField(initialContact);
  const { contact, payee } = field;
  const [lastSelected, setLastSelected] = useState<KnownPayee | null>(null);
  /**
   * Account name after a change of the selected entry. Empty if the entry was deleted, null if
   * nothing has changed.
   */
  const [changedTo, setChangedTo] = useState<string | null>(null);
  const selected = isSameContact(lastSelected, contact) ? lastSelected : null;
  const id = selected && !selected.isRecent ? selected.id : '';
  const { data: saved } = useQuery({
    ...savedPayeeQuery(id),
    ...retryUntilLoaded,
    enabled: id !== '',
  });
  const select = (entry: KnownPayee) => {
    setLastSelected(entry);
    field.setContact(entry);
  };
  if (selected && id !== '' && saved !== undefined && saved !== selected) {
    if (saved) select(saved);
    else {
      setLastSelected(null);
      field.setText('');
    }
    if (!saved || !isSameContact(selected, saved))
      setChangedTo(saved ? fullAccountName(saved) : '');
  }
  /** While a change of the entry is pending, the payee may be outdated. */
  const isChanging = useSendingPhase(payeeActionKey(id)) !== undefined || saved === undefined;
  const mayBeOutdated = id !== '' && isChanging;
  const isLate = useDelayedTrue(mayBeOutdated);
  const problem = isLate ? 'common_networkError' : null;

  return {
    state: mayBeOutdated
      ? { ...field, payee: null, problem, isChecking: true }
      : rejectChangedPayee(field, selected),
    // True until the user edits the field. An empty phone field still has a dial code, so check
    // `account` first.
    hasEntryChanged: changedTo === (contact.account && fullAccountName(contact)),
    /** Selected address book entry, or null. Recent payees don't count. */
    saved: id === '' ? null : selected,
    isTrusted: selected?.isTrusted === true && selected.uid !== '' && selected.uid === payee?.uid,
    choose(entry: KnownPayee) {
      // Recent payees have IDs of their own, which don't match those of saved payees.
      if (!entry.isRecent) client.setQueryData(savedPayeeQuery(entry.id).queryKey, entry);
      setChangedTo(null);
      select(entry);
    },
  };
}
