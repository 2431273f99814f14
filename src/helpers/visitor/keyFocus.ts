/** Whether the element shows that it has the focus, as browsers do for keys. Safari before 15.4 can't tell, and would throw. */
export const showsFocus = (element: Element): boolean =>
  CSS.supports('selector(:focus-visible)') && element.matches(':focus-visible')
