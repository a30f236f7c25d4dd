interface MarkProps {
  readonly size?: number;
}

export const GoogleMark = ({ size = 40 }: MarkProps) => (
  <svg aria-hidden="true" viewBox="0 0 40 40" width={size} height={size}>
    <circle cx={20} cy={20} r={20} fill="#fff" />
    <g transform="translate(8 8)">
      <path
        fill="#4285f4"
        d="M22.56 12.25c0-.78-.07-1.53-.2-2.25H12v4.26h5.92a5.06 5.06 0 0 1-2.21 3.31v2.77h3.57c2.08-1.92 3.28-4.74 3.28-8.09z"
      />
      <path
        fill="#34a853"
        d="M12 23c2.97 0 5.46-.98 7.28-2.66l-3.57-2.77c-.98.66-2.23 1.06-3.71 1.06-2.86 0-5.29-1.93-6.16-4.53H2.18v2.84A11 11 0 0 0 12 23z"
      />
      <path fill="#fbbc05" d="M5.84 14.1a6.6 6.6 0 0 1 0-4.2V7.06H2.18a11 11 0 0 0 0 9.88z" />
      <path
        fill="#ea4335"
        d="M12 5.38c1.62 0 3.06.56 4.21 1.64l3.15-3.15A11 11 0 0 0 2.18 7.06L5.84 9.9C6.71 7.3 9.14 5.38 12 5.38z"
      />
    </g>
  </svg>
);

export const TelegramMark = ({ size = 40 }: MarkProps) => (
  <svg aria-hidden="true" viewBox="0 0 40 40" width={size} height={size}>
    <circle cx={20} cy={20} r={20} fill="#2aabee" />
    <path
      fill="#fff"
      d="M9.2 19.7 29 12.06c.92-.33 1.72.22 1.42 1.61l-3.37 15.88c-.23 1.12-.92 1.4-1.85.87l-5.13-3.78-2.48 2.38c-.27.27-.5.5-1.03.5l.37-5.22 9.5-8.59c.41-.37-.09-.58-.64-.21l-11.75 7.4-5.06-1.58c-1.1-.34-1.12-1.1.22-1.62z"
    />
  </svg>
);
