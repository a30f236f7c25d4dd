import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { useOverlayBackHandler } from '../overlays/useOverlayBackHandler';
import { type Box, findTourSide, placeTourCard, type Size, type TourSide } from './placeTourCard';
import {
  currentTourStep,
  finishTour,
  type TourControl,
  type TourStepEntry,
  tourStore,
} from './tour';

const OPPOSITE: Record<TourSide, TourSide> = {
  top: 'bottom',
  bottom: 'top',
  left: 'right',
  right: 'left',
};

/**
 * Darkens the screen except for the target of the current step, and displays the step's card beside
 * it.
 */
export function TourOverlay() {
  const current = currentTourStep(useStore(tourStore));
  const dialog = useRef<HTMLDialogElement>(null);
  // Always open: the component is only rendered while a tour is running.
  useOverlayBackHandler(true, finishTour);
  useLayoutEffect(() => dialog.current?.showModal(), []);
  // True when the page with the current step has been closed.
  const hasNoStep = !current;
  useEffect(() => {
    if (hasNoStep) finishTour();
  }, [hasNoStep]);
  return (
    <dialog ref={dialog} onCancel={finishTour} className="tour">
      {current && <StepView {...current} />}
    </dialog>
  );
}

interface StepViewProps {
  step: TourStepEntry;
  control: TourControl;
}

function StepView({ step, control }: StepViewProps) {
  const position = useTargetBox(step);
  if (!position) return null;
  const { target, screen } = position;
  const { cardWidth = 275, gap = 8, radius = 4, hint, onTargetTap = control.finish } = step;
  const side = step.side ?? findTourSide(target, screen);
  const hintOptions = { side: OPPOSITE[side], width: screen.width, gap };
  return (
    <>
      {/* biome-ignore lint/a11y: the card has a button for it */}
      <div className="absolute inset-0" onClick={control.finish} />
      {/* biome-ignore lint/a11y: the card has a button for it */}
      <div
        className="tour-target"
        style={{
          left: target.x,
          top: target.y,
          width: target.width,
          height: target.height,
          borderRadius: radius,
        }}
        onClick={onTargetTap}
      />
      <div
        role="status"
        className="tour-remark"
        style={placeTourCard(target, screen, { side, width: cardWidth, gap })}
      >
        {step.card(control)}
      </div>
      {hint && (
        <div className="tour-remark" style={placeTourCard(target, screen, hintOptions)}>
          {hint}
        </div>
      )}
    </>
  );
}

/**
 * Returns the position of a step's target, enlarged by `padding`, and the size of the screen.
 * Scrolls the target into view.
 */
function useTargetBox({ frame, padding = 0 }: TourStepEntry) {
  const [position, setPosition] = useState<{ target: Box; screen: Size } | null>(null);
  useLayoutEffect(() => {
    const element = frame.current?.firstElementChild;
    if (!element) return;
    const measure = () => {
      element.scrollIntoView({ block: 'nearest' });
      const { x, y, width, height } = element.getBoundingClientRect();
      setPosition({
        target: {
          x: x - padding,
          y: y - padding,
          width: width + 2 * padding,
          height: height + 2 * padding,
        },
        screen: { width: innerWidth, height: innerHeight },
      });
    };
    measure();
    const sizeObserver = new ResizeObserver(measure);
    sizeObserver.observe(element);
    sizeObserver.observe(document.documentElement);
    return () => sizeObserver.disconnect();
  }, [frame, padding]);
  return position;
}
