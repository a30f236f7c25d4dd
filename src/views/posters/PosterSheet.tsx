import { Download, Ellipsis, Link, Share2 } from 'lucide-react';
import { type ReactNode, type Ref, useState } from 'react';
import { useText } from '@/texts';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { showToast } from '@/ui-kit/Toast/showToast';
import { DesignDots } from './DesignDots';
import { FittedPoster } from './FittedPoster';
import { usePosterActions } from './usePosterActions';

interface PosterSheetProps {
  readonly fileName: string;
  /** Of the picture, in pixels, where it is to be printed or has a size of its own. */
  readonly pixels?: number | undefined;
  /** Swiped through, each as large as the others. One poster alone is as wide as the sheet. */
  readonly designs?: readonly string[];
  readonly size?: { readonly width: number; readonly height: number };
  /** Draws the poster: what lies under `ref` is what is saved and shared. */
  readonly children: (ref: Ref<HTMLDivElement> | null, design: string) => ReactNode;
  readonly above?: ReactNode;
  /** What is chosen for the poster, below it. */
  readonly options?: ReactNode;
  /** To copy; without one there is no button for it. Empty while it isn't known. */
  readonly link?: string;
  /** The keys of what the button that shares the picture says, and of what is said when that fails. */
  readonly shareWords?: { readonly caption: string; readonly failed: string };
  /** Null where a poster is only saved; a function of its own shares something else. */
  readonly onShare?: (() => void) | null;
  /** Called once the user has what they wanted. */
  readonly onDone: () => void;
}

/** The content of a sheet without padding that offers a poster. */
export function PosterSheet({
  fileName,
  pixels,
  designs = [],
  size,
  children: poster,
  above,
  options,
  link,
  shareWords = { caption: 'assets_shareImage', failed: 'assets_shareFailed' },
  onShare,
  onDone,
}: PosterSheetProps) {
  const t = useText();
  const [design, setDesign] = useState(designs[0] ?? '');
  const { failed } = shareWords;
  const {
    poster: ref,
    save,
    share,
  } = usePosterActions({ fileName, width: pixels, failed, onDone });
  const copyLink = async () => {
    if (!link) return showToast(t('common_loadError'), 'warning');
    if (await copyAndConfirm(link)) onDone();
  };
  const tabs = designs.map((value) => ({ value, label: value }));
  return (
    <>
      {above}
      {designs.length === 0 ? (
        <div className="px-4">{poster(ref, design)}</div>
      ) : (
        <Tabs tabs={tabs} value={design} onChange={setDesign}>
          <TabPages>
            {(name) => (
              <FittedPoster {...size}>{poster(name === design ? ref : null, name)}</FittedPoster>
            )}
          </TabPages>
          <DesignDots designs={tabs} value={design} onChange={setDesign} />
        </Tabs>
      )}
      {options && <div className="px-4">{options}</div>}
      <div className="grid auto-cols-fr grid-flow-col px-4 pt-2 pb-1">
        {link !== undefined && (
          <IconCaptionButton icon={Link} caption={t('assets_copyLink')} onClick={copyLink} />
        )}
        <IconCaptionButton icon={Download} caption={t('assets_saveImage')} onClick={save} />
        {onShare !== null && (
          <IconCaptionButton
            icon={onShare ? Ellipsis : Share2}
            caption={t(onShare ? 'assets_shareOther' : shareWords.caption)}
            onClick={onShare ?? share}
          />
        )}
      </div>
    </>
  );
}
