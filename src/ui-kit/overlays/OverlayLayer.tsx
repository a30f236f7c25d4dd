import { type ReactNode, useState } from 'react';
import { type BackLayer, BackLayerContext } from './BackLayer';
import { OpenedOverlays } from './OpenedOverlays';
import { OverlayContainerContext } from './OverlayContainerContext';

interface OverlayLayerProps {
  layer: BackLayer;
  children: ReactNode;
}

/**
 * Wraps a page, so that its overlays move with it, and are covered and removed together with it.
 */
export function OverlayLayer({ layer, children }: OverlayLayerProps) {
  const [container, setContainer] = useState<HTMLElement | null>(null);
  return (
    <BackLayerContext value={layer}>
      <OverlayContainerContext value={container}>
        {children}
        <OpenedOverlays />
        {/* React clears the ref while the page is covered. Keep the element anyway, otherwise the input in an open sheet would be lost. */}
        <div
          ref={(element) => {
            if (element) setContainer(element);
          }}
        />
      </OverlayContainerContext>
    </BackLayerContext>
  );
}
