import { useEffect, useEffectEvent, useState } from 'react';
import { useQuickEntries } from '@/data/quickEntries';
import { usePage } from '@/navigation';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchBar } from '@/ui-kit/SearchField/SearchBar';
import { EntryEditor } from '../editor/EntryEditor';

/**
 * Lets users edit their shortcuts. Loads the current selection first: if the user edited a cached
 * one, saving it could overwrite newer changes from another device.
 */
export function QuickEntryEditScreen() {
  const { close } = usePage();
  const [isFresh, setFresh] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const entries = useQuickEntries();
  const load = async () => {
    setFailed(false);
    const isLoaded = await entries.refetch();
    // This runs again each time the page reappears from below another one. Never set `isFresh` back
    // to false: if the reload fails, the user would lose their edits.
    if (isLoaded) setFresh(true);
    setFailed(!isLoaded);
  };
  const loadOnOpen = useEffectEvent(load);
  useEffect(() => void loadOnOpen(), []);
  if (isFresh && entries.data) return <EntryEditor entries={entries.data} onLeave={close} />;
  const error = hasFailed ? (entries.error ?? new Error()) : null;
  return (
    <PageFrame scroll={false} bar={<SearchBar value="" onChange={() => {}} onCancel={close} />}>
      <LoadState of={{ data: undefined, error, refetch: load }}>{() => null}</LoadState>
    </PageFrame>
  );
}
