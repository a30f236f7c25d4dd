import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type Contact,
  isNamedLike,
  type KnownPayee,
  namedPayee,
  payeeKey,
  savedPayeeQuery,
} from '@/data/addressBook';
import { useSendingPhase } from '@/data/sending';
import { untilLoaded } from '@/net/http';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import { type ContactState, useContact } from '@/views/addressBook';

/** A phone number or an address can pass to somebody else since it was saved: they aren't paid. */
function ofChosen(state: ContactState, chosen: KnownPayee | null): ContactState {
  const { payee } = state;
  const isOther = payee?.uid && chosen?.uid && chosen.uid !== payee.uid;
  return isOther ? { ...state, payee: null, problem: 'assets_payeeInformationHasChange' } : state;
}

/** Who is paid: typed, or chosen from the address book, in which he may be corrected meanwhile. */
export function usePayee(first?: Contact) {
  const client = useQueryClient();
  const typed = useContact(first);
  const { contact, payee } = typed;
  const [latest, setChosen] = useState<KnownPayee | null>(null);
  /** Who has taken the place of the one that was chosen; "" for nobody. */
  const [corrected, setCorrected] = useState<string | null>(null);
  const chosen = isNamedLike(latest, contact) ? latest : null;
  const id = chosen && !chosen.isRecent ? chosen.id : '';
  const { data: saved } = useQuery({
    ...savedPayeeQuery(id),
    ...untilLoaded,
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
    if (!saved || !isNamedLike(chosen, saved)) setCorrected(saved ? namedPayee(saved) : '');
  }
  /** While he is being changed, nobody knows whether this is still the one that was chosen. */
  const isChanging = useSendingPhase(payeeKey(id)) !== undefined || saved === undefined;
  const isUnknown = id !== '' && isChanging;
  const isLate = useLasts(isUnknown);
  const problem = isLate ? 'common_networkError' : null;

  return {
    state: isUnknown
      ? { ...typed, payee: null, problem, isChecking: true }
      : ofChosen(typed, chosen),
    isCorrected: corrected === namedPayee(contact),
    /** Who was chosen from those that are saved. */
    saved: id === '' ? null : chosen,
    isTrusted: chosen?.isTrusted === true && chosen.uid !== '' && chosen.uid === payee?.uid,
    choose(known: KnownPayee) {
      // The ids of recent ones count by themselves.
      if (!known.isRecent) client.setQueryData(savedPayeeQuery(known.id).queryKey, known);
      setCorrected(null);
      take(known);
    },
  };
}
