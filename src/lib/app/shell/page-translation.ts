/**
 * Keeps pages working while Chrome translates them. It puts a `<font>` element in place of each text, so React
 * would crash when it removes the text or inserts something before it, and its changes to the text would stay
 * invisible. Here, the text returns to its place first, and Chrome then translates it again.
 */
export function surviveTranslation() {
  const translations = new WeakMap<Node, Element>()
  const restore = (text: Node) => translations.get(text)?.replaceWith(text)

  const observer = new MutationObserver((changes) => {
    for (const { type, target, addedNodes, removedNodes, previousSibling } of changes) {
      if (type === 'characterData') restore(target)
      const translation = addedNodes[0] ?? previousSibling
      const [text] = removedNodes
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
