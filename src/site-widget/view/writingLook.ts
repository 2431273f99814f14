// The look of the place to write in. It is there before the conversation is.
import { classes } from '../look/sheets'

export const writingLook = classes(
  'writing',
  ['bar', 'field'],
  `
  .bar{position:relative;flex:none;display:flex;align-items:flex-end;gap:2px;padding:8px 10px;
    border-top:1px solid $D10-10;background:$D80}
  .field{flex:1;min-width:0;height:36px;max-height:120px;box-sizing:border-box;padding:8px 6px;border:0;resize:none;
    background:none;color:inherit;font:inherit;font-size:14px;line-height:20px;outline:none}
  /* Phones zoom in on smaller letters. */
  @media (hover:none){.field{font-size:16px}}
  .field::placeholder{color:var(--faint);opacity:1;white-space:nowrap;overflow:hidden;text-overflow:ellipsis}
  .bar:focus-within{border-top-color:var(--accent)}
`,
)
