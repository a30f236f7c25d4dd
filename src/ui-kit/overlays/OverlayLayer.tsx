import { type ReactNode, useState } from 'react';
import { type BackLayer, BackLayerContext } from './BackLayer';
import { OpenedOverlays } from './OpenedOverlays';
import { OverlayPlaceContext } from './OverlayPlaceContext';

interface OverlayLayerProps {
  layer: BackLayer;
  children: ReactNode;
}

/** Wraps a page: its overlays lie on it, move with it, and are covered and gone with it. */
export function OverlayLayer({ layer, children }: OverlayLayerProps) {
  const [place, setPlace] = useState<HTMLElement | null>(null);
  return (
    <BackLayerContext value={layer}>
      <OverlayPlaceContext value={place}>
        {children}
        <OpenedOverlays />
        {/* A covered page keeps it, or what was typed and chosen in a sheet would be gone. */}
        <div
          ref={(element) => {
            if (element) setPlace(element);
          }}
        />
      </OverlayPlaceContext>
    </BackLayerContext>
  );
}
