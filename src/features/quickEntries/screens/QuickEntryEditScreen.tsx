import { useEffect, useEffectEvent, useState } from 'react';
import { useQuickEntries } from '@/data/quickEntries';
import { usePage } from '@/navigation';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchBar } from '@/ui-kit/SearchField/SearchBar';
import { EntryEditor } from '../editor/EntryEditor';

/**
 * Where users arrange their shortcuts. It begins with what the exchange has now: saved from what the
 * phone remembers, an older choice would take the place of a newer one.
 */
export function QuickEntryEditScreen() {
  const { close } = usePage();
  const [isFresh, setFresh] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const entries = useQuickEntries();
  const load = async () => {
    setFailed(false);
    const hasCome = await entries.refetch();
    // Uncovered again, the page asks anew: what is being arranged stays when that fails.
    if (hasCome) setFresh(true);
    setFailed(!hasCome);
  };
  const begin = useEffectEvent(load);
  useEffect(() => void begin(), []);
  if (isFresh && entries.data) return <EntryEditor entries={entries.data} onLeave={close} />;
  const error = hasFailed ? (entries.error ?? new Error()) : null;
  return (
    <PageFrame scroll={false} bar={<SearchBar value="" onChange={() => {}} onCancel={close} />}>
      <LoadState of={{ data: undefined, error, refetch: load }}>{() => null}</LoadState>
    </PageFrame>
  );
}
