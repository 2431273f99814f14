// The small document in which pages are drawn on the server. It reads markup like browsers do: otherwise a filter would
// check other elements than those that visitors get.
import { Attr, parseHTML } from 'linkedom'
import { html, parseFragment, defaultTreeAdapter as tree } from 'parse5'

export const openDocument = () => parseHTML('<!doctype html><html><head></head><body></body></html>')

const { document } = openDocument()
const classOf = name => Object.getPrototypeOf(document.createElement(name))
/** Finds the prototype that defines a property itself. */
const definer = (prototype, name) =>
  Object.hasOwn(prototype, name) ? prototype : definer(Object.getPrototypeOf(prototype), name)

/** Creates the nodes of parsed markup in a document. */
function nodesOf(parent, document) {
  return tree.getChildNodes(parent).map(node => {
    if (tree.isTextNode(node)) return document.createTextNode(node.value)
    if (tree.isCommentNode(node)) return document.createComment(node.data)
    const { tagName, namespaceURI, attrs } = node
    const element = document.createElementNS(namespaceURI, tagName)
    // The document puts each new attribute before the others.
    for (const { prefix, name, value } of attrs.toReversed())
      element.setAttribute(prefix ? `${prefix}:${name}` : name, value)
    element.append(...nodesOf(tagName === 'template' && namespaceURI === html.NS.HTML ? node.content : node, document))
    return element
  })
}
const parse = (markup, document) => nodesOf(parseFragment(String(markup), { scriptingEnabled: false }), document)

const elements = definer(classOf('div'), 'innerHTML')
Object.defineProperty(elements, 'innerHTML', {
  ...Object.getOwnPropertyDescriptor(elements, 'innerHTML'),
  set(markup) {
    this.replaceChildren(...parse(markup, this.ownerDocument))
  },
})

/** The document would fill the content of a template again from its children, so a template gets no children. */
Object.defineProperty(classOf('template'), 'innerHTML', {
  set(markup) {
    this.content.replaceChildren(...parse(markup, this.ownerDocument))
  },
  get() {
    const holder = this.ownerDocument.createElement('div')
    holder.append(this.content.cloneNode(true))
    return holder.innerHTML
  },
})

/** The document writes some texts as they stand, so they could end their element or pass a filter and run. */
for (const name of ['title', 'textarea']) classOf(name).toString = elements.toString
Attr.prototype.toString = function () {
  return `${this.name}="${this.value.replace(/[&"<>]/g, sign => `&#${sign.charCodeAt(0)};`)}"`
}
