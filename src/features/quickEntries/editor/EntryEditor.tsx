import { useState } from 'react';
import { entriesWithIds, type QuickEntries, type QuickEntry } from '@/data/quickEntries';
import { useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SearchBar } from '@/ui-kit/SearchField/SearchBar';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { showToast } from '@/ui-kit/Toast/showToast';
import { useChangeQuickEntries } from '@/views/quickEntries';
import { CategoryBrowser } from '../CategoryBrowser';
import { EntryCell } from '../EntryCell';
import { FoundEntries, keywordOf } from '../FoundEntries';
import { ChosenEntriesBox } from './ChosenEntriesBox';

interface EntryEditorProps {
  readonly entries: QuickEntries;
  readonly onLeave: () => void;
}

/**
 * Edits the user's shortcuts as a draft, which is sent when the user taps "Done". If the exchange
 * refuses it, the draft stays.
 */
export function EntryEditor({ entries, onLeave }: EntryEditorProps) {
  const t = useText();
  const { all, selected, maxEntries, defaultIds } = entries;
  const [text, setText] = useState('');
  const [draft, setDraft] = useState<readonly number[] | null>(null);
  const { setEntries, reset, isSending } = useChangeQuickEntries();
  const { isBusy, run } = useBusy();

  const savedIds = selected.map(({ id }) => id);
  // Leaves out entries that the exchange has removed: the user can't see them to remove them, and
  // the exchange would refuse the selection.
  const ids = entriesWithIds(all, draft ?? savedIds).map(({ id }) => id);
  // While a request is pending, nothing can be discarded, so leaving the page doesn't ask for
  // confirmation.
  const isChanged = !isBusy && !isSending && ids.join() !== savedIds.join();
  const keyword = keywordOf(text);

  const runChange = (send: () => Promise<boolean>, onDone: () => void) =>
    run(async () => (await send()) && onDone());
  const confirmChange = (title: string, message: string) =>
    confirm({
      title,
      message,
      cancelText: t('common_cancel'),
      buttonLayout: 'horizontal',
      closesOnTapOutside: false,
    });
  const askToReset = async () => {
    if (isBusy) return;
    const isConfirmed = await confirmChange(
      t('home_resetQuickEntryTitle'),
      t('home_resetQuickEntryMessage'),
    );
    if (isConfirmed)
      void runChange(
        () => reset(defaultIds),
        () => setDraft(null),
      );
  };
  const leave = async () => {
    if (text) return setText('');
    const askToDiscard = () =>
      confirmChange(t('home_discardQuickEntryEditTitle'), t('home_discardQuickEntryEditMessage'));
    if (!isChanged || (await askToDiscard())) onLeave();
  };
  useBackHandler(isChanged || text !== '', () => void leave());

  const add = (id: number) => {
    if (ids.length < maxEntries) {
      setDraft([...ids, id]);
      setText('');
    } else showToast(t('home_quickEntryLimitReached', { max: maxEntries }));
  };
  const cellRenderer =
    ({ hasPlusBadge }: { hasPlusBadge: boolean }) =>
    (entry: QuickEntry) => {
      const isChosen = ids.includes(entry.id);
      return (
        <EntryCell
          entry={entry}
          isOffered={hasPlusBadge && !isChosen}
          isDimmed={isChosen || ids.length >= maxEntries}
          onClick={isChosen ? undefined : () => add(entry.id)}
        />
      );
    };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<SearchBar value={text} onChange={setText} onCancel={leave} />}
    >
      {keyword ? (
        <FoundEntries entries={all} keyword={keyword}>
          {cellRenderer({ hasPlusBadge: false })}
        </FoundEntries>
      ) : (
        <>
          <header className="flex items-center px-4">
            <h1 className="flex-1 font-semibold text-16">{t('home_quickEntry')}</h1>
            <PressableSurface
              aria-busy={isBusy}
              aria-label={t('common_done')}
              onClick={() => runChange(() => setEntries(ids), onLeave)}
              className="-me-2 h-11 rounded-lg px-2 font-medium text-14 text-accent"
            >
              {isBusy ? <Spinner size={16} /> : t('common_done')}
            </PressableSurface>
          </header>
          <ChosenEntriesBox
            entries={entriesWithIds(all, ids)}
            maxEntries={maxEntries}
            onChange={setDraft}
            onReset={askToReset}
          />
          <CategoryBrowser entries={all}>{cellRenderer({ hasPlusBadge: true })}</CategoryBrowser>
        </>
      )}
    </PageFrame>
  );
}
