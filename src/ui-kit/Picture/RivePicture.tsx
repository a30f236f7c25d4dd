import { Fit, Layout, Rive, RuntimeLoader } from '@rive-app/canvas-lite';
import wasmUrl from '@rive-app/canvas-lite/rive.wasm?url';
import { useEffect, useEffectEvent, useRef } from 'react';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';
import { fetchAnimation } from './fetchAnimation';
import type { PictureViewProps } from './PictureViewProps';

const FITS = { contain: Fit.Contain, cover: Fit.Cover };

// Load the WebAssembly code from the app itself, never from another server.
RuntimeLoader.setWasmUrl(wasmUrl);
RuntimeLoader.setWasmFallbackUrl(null);

export default function RivePicture({ source, fit, onFail }: PictureViewProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const fail = useEffectEvent(onFail);
  useEffect(() => {
    const aborter = new AbortController();
    let player: Rive | undefined;
    const play = (buffer: ArrayBuffer) => {
      if (!canvas.current || aborter.signal.aborted) return;
      player = new Rive({
        buffer,
        canvas: canvas.current,
        layout: new Layout({ fit: FITS[fit] }),
        autoplay: !prefersReducedMotion(),
        enableRiveAssetCDN: false,
        onLoad: () => player?.resizeDrawingSurfaceToCanvas(),
        onLoadError: () => fail(),
      });
    };
    fetchAnimation(source, aborter.signal)
      .then((response) => response.arrayBuffer())
      .then(play)
      .catch(() => aborter.signal.aborted || fail());
    return () => {
      aborter.abort();
      player?.cleanup();
    };
  }, [source, fit]);
  return <canvas ref={canvas} className="size-full" />;
}
