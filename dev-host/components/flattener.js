// Compiles the style sheet of a page, in place of the service's own module. Like the service that prepares the sheets
// here, it knows no styles that the viewer doesn't make itself.
define(() => ({ api: () => ({ execute: async () => ({ css: '' }) }) }))
