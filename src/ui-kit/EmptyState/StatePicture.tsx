const PAPER = 'fill-(--background-color-surface)';

const DRAWINGS = {
  /** A tray with nothing in it. */
  empty: (
    <>
      <rect x={12.3} y={7.3} width={31.4} height={41.4} rx={4.5} className={PAPER} />
      <path d="M12.3 32h8.8c1.6 0 1.7 4.5 3.9 4.5h6c2.2 0 2.3-4.5 3.9-4.5h8.8" />
    </>
  ),
  /** A signal that is struck out. */
  offline: (
    <>
      <path d="M11.4 23.7a23.5 23.5 0 0 1 33.2 0M16.9 29.2a15.7 15.7 0 0 1 22.2 0M22.5 34.8a7.8 7.8 0 0 1 11 0" />
      <circle cx={28} cy={40.3} r={1} className="fill-current" />
      <path d="m11.2 11.2 33.6 33.6" />
    </>
  ),
  /** A page that arrived torn. */
  failed: (
    <>
      <path
        d="M43.7 23.5V11.8a4.5 4.5 0 0 0-4.5-4.5H16.8a4.5 4.5 0 0 0-4.5 4.5v13.4l7.9 4.2 7.8-6 7.9 6Z"
        className={PAPER}
      />
      <path
        d="M12.3 33.2v11a4.5 4.5 0 0 0 4.5 4.5h22.4a4.5 4.5 0 0 0 4.5-4.5V31.5l-7.8 5.9-7.9-6-7.8 6Z"
        className={PAPER}
      />
      <path d="M19.5 15.5h11" />
    </>
  ),
};

export type StatePictureName = keyof typeof DRAWINGS;

interface StatePictureProps {
  name: StatePictureName;
  size: number;
}

export const StatePicture = ({ name, size }: StatePictureProps) => (
  <svg
    aria-hidden="true"
    viewBox="0 0 56 56"
    width={size}
    height={size}
    fill="none"
    stroke="currentColor"
    strokeWidth={1.56}
    strokeLinecap="round"
    strokeLinejoin="round"
  >
    {DRAWINGS[name]}
  </svg>
);
