import { useEffect, useEffectEvent, useState } from 'react';
import { useQuickEntries } from '@/data/quickEntries';
import { usePage } from '@/navigation';
import { LoadingState, LoadState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchBar } from '@/ui-kit/SearchField/SearchBar';
import { EntryEditor } from '../editor/EntryEditor';

/** Where users arrange their shortcuts. It begins with what the exchange has now. */
export function QuickEntryEditScreen() {
  const { close } = usePage();
  const [isFresh, setFresh] = useState(false);
  const entries = useQuickEntries();
  const reload = useEffectEvent(entries.refetch);
  useEffect(() => void reload().finally(() => setFresh(true)), []);
  if (isFresh && entries.data) return <EntryEditor entries={entries.data} onLeave={close} />;
  return (
    <PageFrame scroll={false} bar={<SearchBar value="" onChange={() => {}} onCancel={close} />}>
      {isFresh ? <LoadState of={entries}>{() => null}</LoadState> : <LoadingState />}
    </PageFrame>
  );
}
