/**
 * Keeps pages working while Chrome translates them. Chrome replaces each text node with a `<font>` element,
 * but React still uses the node: it would crash when removing it or inserting something before it, and its
 * changes would stay invisible. So the node is put back first, and Chrome then translates it again.
 */
export function surviveTranslation() {
  const translations = new WeakMap<Node, Element>()
  const restore = (text: Node) => translations.get(text)?.replaceWith(text)

  const observer = new MutationObserver((changes) => {
    for (const { target, addedNodes, removedNodes, previousSibling } of changes) {
      const translation = addedNodes[0] ?? previousSibling
      const text = removedNodes[0]
      // React moving a text within its parent isn't a translation, nor is Chrome removing it from a `<font>`.
      const isTranslated = text instanceof Text && text.parentNode !== target && target.nodeName !== 'FONT'
      if (translation instanceof HTMLFontElement && isTranslated) translations.set(text, translation)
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

  const setValue = Object.getOwnPropertyDescriptor(Node.prototype, 'nodeValue')!.set!
  Object.defineProperty(Node.prototype, 'nodeValue', {
    set(value) {
      restore(this)
      setValue.call(this, value)
    },
  })
}
