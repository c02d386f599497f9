import DOMPurify from 'dompurify'

const alignments = ['left', 'center', 'right', 'justify']

// Any other style, or a class of ours, could lay a text over the application.
DOMPurify.addHook('afterSanitizeAttributes', element => {
  if (!element.hasAttribute('style')) return
  const align = (element as HTMLElement).style.textAlign
  element.removeAttribute('style')
  if (alignments.includes(align)) element.setAttribute('style', `text-align: ${align}`)
})

/** What users formatted, without anything that acts or reaches beyond its place. */
export const cleanHtml = (html: string) => DOMPurify.sanitize(html, {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['class', 'id', 'popover'],
})
