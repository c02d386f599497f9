import type { Step } from '.'

/** The translated text nodes, each with its original text and the element that shows the translation. */
const translations = new WeakMap<Node, { original: string; font: HTMLElement }>()

/** Whether the browser has just inserted this element. One that this step has removed is no longer connected. */
const isNewFont = (node?: Node | null): node is HTMLElement =>
  node?.nodeName === 'FONT' && node.isConnected && !(node.previousSibling && translations.has(node.previousSibling))

function putBack(text: Text, font: HTMLElement) {
  translations.set(text, { original: text.data, font })
  text.data = ''
  font.before(text)
}

function removeTranslation(text: Text) {
  const { font } = translations.get(text)!
  translations.delete(text)
  // Inserts the text node again, because browsers look for new nodes.
  if (font.previousSibling === text) font.replaceWith(text)
  else font.remove()
}

/**
 * Keeps a page working while the browser translates it. The browser replaces text nodes by `<font>` elements, but Vue still uses
 * the text nodes: it changes them, and inserts elements before them. This step puts each one back, empty, before its `<font>`.
 * When Vue changes, moves or removes the text node, the step removes the `<font>`, and the browser translates the new text.
 */
export const translation: Step = () => {
  new MutationObserver(changes => {
    for (const { target, addedNodes, removedNodes, previousSibling, nextSibling } of changes) {
      if (translations.has(target)) removeTranslation(target as Text)
      for (const text of removedNodes) {
        if (!(text instanceof Text)) continue
        if (translations.has(text)) {
          text.data ||= translations.get(text)!.original
          removeTranslation(text)
        } else if (!text.isConnected) {
          // The browser may have inserted the `<font>` before it removed the text node.
          const font = [addedNodes[0], previousSibling, nextSibling].find(isNewFont)
          if (font && !font.isContentEditable) putBack(text, font)
        }
      }
    }
  }).observe(document.body, { childList: true, characterData: true, subtree: true })
}
