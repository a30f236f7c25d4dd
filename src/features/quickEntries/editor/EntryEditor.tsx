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
import { SelectionBox } from './SelectionBox';

interface EntryEditorProps {
  readonly entries: QuickEntries;
  readonly onLeave: () => void;
}

/** Nothing is saved before the user says that they are done; what is refused stays as they arranged it. */
export function EntryEditor({ entries, onLeave }: EntryEditorProps) {
  const t = useText();
  const { all, chosen, mostChosen, usualIds } = entries;
  const [text, setText] = useState('');
  const [draft, setDraft] = useState<readonly number[] | null>(null);
  const { choose, reset, isSending } = useChangeQuickEntries();
  const { isBusy, run } = useBusy();

  const saved = chosen.map(({ id }) => id);
  // What has been withdrawn meanwhile can't be taken out by hand, and would be refused.
  const ids = entriesWithIds(all, draft ?? saved).map(({ id }) => id);
  // What is on its way can't be discarded any more.
  const isChanged = !isBusy && !isSending && ids.join() !== saved.join();
  const keyword = keywordOf(text);

  const change = (send: () => Promise<boolean>, onDone: () => void) =>
    run(async () => (await send()) && onDone());
  const ask = (title: string, message: string) =>
    confirm({
      title,
      message,
      cancelText: t('common_cancel'),
      buttonLayout: 'horizontal',
      closesOnTapOutside: false,
    });
  const askToReset = async () => {
    if (isBusy) return;
    const isSure = await ask(t('home_resetQuickEntryTitle'), t('home_resetQuickEntryMessage'));
    if (isSure)
      void change(
        () => reset(usualIds),
        () => setDraft(null),
      );
  };
  const leave = async () => {
    if (text) return setText('');
    const askToDiscard = () =>
      ask(t('home_discardQuickEntryEditTitle'), t('home_discardQuickEntryEditMessage'));
    if (!isChanged || (await askToDiscard())) onLeave();
  };
  useBackHandler(isChanged || text !== '', () => void leave());

  const add = (id: number) => {
    if (ids.length < mostChosen) {
      setDraft([...ids, id]);
      setText('');
    } else showToast(t('home_quickEntryLimitReached', { max: mostChosen }));
  };
  const cell = (isOffered: boolean) => (entry: QuickEntry) => {
    const isChosen = ids.includes(entry.id);
    return (
      <EntryCell
        entry={entry}
        isOffered={isOffered && !isChosen}
        isDimmed={isChosen || ids.length >= mostChosen}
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
          {cell(false)}
        </FoundEntries>
      ) : (
        <>
          <header className="flex items-center px-4">
            <h1 className="flex-1 font-semibold text-16">{t('home_quickEntry')}</h1>
            <PressableSurface
              aria-busy={isBusy}
              aria-label={t('common_done')}
              onClick={() => change(() => choose(ids), onLeave)}
              className="-me-2 h-11 rounded-lg px-2 font-medium text-14 text-accent"
            >
              {isBusy ? <Spinner size={16} /> : t('common_done')}
            </PressableSurface>
          </header>
          <SelectionBox
            entries={entriesWithIds(all, ids)}
            mostChosen={mostChosen}
            onChange={setDraft}
            onReset={askToReset}
          />
          <CategoryBrowser entries={all}>{cell(true)}</CategoryBrowser>
        </>
      )}
    </PageFrame>
  );
}
