/**
 * Keeps pages working while Chrome translates them. Chrome replaces each text with a `<font>` element, but React
 * still uses the old text: it would crash when removing that or inserting something before it, and its changes
 * would stay invisible. So the text is put back first, and Chrome then translates it again.
 */
export function surviveTranslation() {
  const translations = new WeakMap<Node, Element>()
  const restore = (text: Node) => translations.get(text)?.replaceWith(text)

  const observer = new MutationObserver((changes) => {
    for (const { type, target, addedNodes, removedNodes, previousSibling } of changes) {
      if (type === 'characterData') restore(target)
      const translation = addedNodes[0] ?? previousSibling
      const text = removedNodes[0]
      // Chrome may remove the text at once, or move it into the `<font>` element first.
      const isTranslated = text instanceof Text && text.parentNode !== target && target.nodeName !== 'FONT'
      if (translation instanceof HTMLFontElement && isTranslated) {
        translations.set(text, translation)
        observer.observe(text, { characterData: true })
      }
    }
  })
  observer.observe(document, { childList: true, subtree: true })

  for (const method of ['appendChild', 'insertBefore', 'removeChild'] as const) {
    const original = Node.prototype[method] as (...nodes: Node[]) => Node
    Object.assign(Node.prototype, {
      [method](this: Node, ...nodes: Node[]) {
        nodes.forEach(restore)
        return original.apply(this, nodes)
      },
    })
  }
}
