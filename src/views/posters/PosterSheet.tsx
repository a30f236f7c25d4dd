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
  /**
   * Width of the saved image in pixels, for example for printing. Default: three times its layout
   * width.
   */
  readonly imageWidth?: number | undefined;
  /**
   * Designs to swipe through, all of the same size. If empty, there is a single poster, as wide as
   * the sheet.
   */
  readonly designs?: readonly string[];
  readonly size?: { readonly width: number; readonly height: number };
  /** Renders the poster. The element under `ref` is saved and shared. */
  readonly children: (ref: Ref<HTMLDivElement> | null, design: string) => ReactNode;
  readonly above?: ReactNode;
  /** Settings for the poster, displayed below it. */
  readonly options?: ReactNode;
  /** Link to copy; empty until it's loaded. If undefined, there is no button to copy it. */
  readonly link?: string;
  /** Text keys for the share button, and for the message when sharing fails. */
  readonly shareTexts?: { readonly caption: string; readonly failed: string };
  /** Called instead of sharing the image. Null hides the share button. */
  readonly onShare?: (() => void) | null;
  /** Called after the user has saved or shared the image, or copied the link. */
  readonly onDone: () => void;
}

/** Lets the user save or share a poster. Must be in a sheet without padding. */
export function PosterSheet({
  fileName,
  imageWidth,
  designs = [],
  size,
  children: renderPoster,
  above,
  options,
  link,
  shareTexts = { caption: 'assets_shareImage', failed: 'assets_shareFailed' },
  onShare,
  onDone,
}: PosterSheetProps) {
  const t = useText();
  const [design, setDesign] = useState(designs[0] ?? '');
  const { posterRef, save, share } = usePosterActions({
    fileName,
    width: imageWidth,
    shareFailedText: shareTexts.failed,
    onDone,
  });
  const copyLink = async () => {
    if (!link) return showToast(t('common_loadError'), 'warning');
    if (await copyAndConfirm(link)) onDone();
  };
  const tabs = designs.map((value) => ({ value, label: value }));
  return (
    <>
      {above}
      {designs.length === 0 ? (
        <div className="px-4">{renderPoster(posterRef, design)}</div>
      ) : (
        <Tabs tabs={tabs} value={design} onChange={setDesign}>
          <TabPages>
            {(name) => (
              <FittedPoster {...size}>
                {renderPoster(name === design ? posterRef : null, name)}
              </FittedPoster>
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
            caption={t(onShare ? 'assets_shareOther' : shareTexts.caption)}
            onClick={onShare ?? share}
          />
        )}
      </div>
    </>
  );
}
