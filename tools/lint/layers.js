import { dirname, relative, resolve, sep } from 'node:path'

/** `import type …`, and lists in which every name is marked so. They vanish when the code is built. */
function isTypeOnly({ importKind, exportKind, specifiers = [] }) {
  if (importKind === 'type' || exportKind === 'type') return true
  return specifiers.length > 0 && specifiers.every((name) => name.importKind === 'type' || name.exportKind === 'type')
}

const everyImport = (check) => ({
  ImportDeclaration: check,
  ImportExpression: check,
  ExportNamedDeclaration: check,
  ExportAllDeclaration: check,
})

/**
 * The folders of a part of the system lie in layers: code imports from its own folder and those before it in the list.
 * Types may come from anywhere. An import that has to run up stands among the exceptions, with its reason.
 */
const importsRunDown = {
  meta: {
    type: 'problem',
    schema: [
      {
        type: 'object',
        required: ['folder', 'alias', 'layers'],
        properties: {
          folder: { type: 'string' },
          alias: { type: 'string' },
          layers: { type: 'array', items: { type: 'string' } },
          exceptions: {
            type: 'array',
            items: {
              type: 'object',
              required: ['from', 'to', 'reason'],
              properties: { from: { type: 'string' }, to: { type: 'string' }, reason: { type: 'string' } },
            },
          },
        },
      },
    ],
  },
  create(context) {
    const { folder, alias, layers, exceptions = [] } = context.options[0]
    const root = resolve(context.cwd, folder)
    const inFolder = (path) => relative(root, path).replaceAll(sep, '/')
    const importer = inFolder(context.filename)
    const [layer] = importer.split('/')

    function check(node) {
      const path = node.source?.value
      if (typeof path !== 'string' || isTypeOnly(node)) return
      const isOurs = path.startsWith('.') || path.startsWith(alias)
      if (!isOurs) return
      const imported = inFolder(
        path.startsWith(alias) ? resolve(root, path.slice(alias.length)) : resolve(dirname(context.filename), path),
      )
      const [importedLayer] = imported.split('/')
      if (importedLayer === '..') return
      if (exceptions.some(({ from, to }) => from === importer && to === imported)) return
      const unlisted = [layer, importedLayer].find((each) => !layers.includes(each))
      if (unlisted)
        context.report({ node, message: `${folder}/${unlisted} has no place yet among the layers in .oxlintrc.json.` })
      else if (layers.indexOf(importedLayer) > layers.indexOf(layer))
        context.report({
          node,
          message: `${importedLayer} lies above ${layer}, so ${layer} may only import types from it. Move what is needed down, or let ${importedLayer} hand it over.`,
        })
    }

    return everyImport(check)
  },
}

/** What lies outside the folder, but below the alias, is imported by the alias: one search finds all who use it. */
const aliasLeadsOut = {
  meta: {
    type: 'problem',
    schema: [
      {
        type: 'object',
        required: ['folder', 'alias', 'aliasFolder'],
        properties: { folder: { type: 'string' }, alias: { type: 'string' }, aliasFolder: { type: 'string' } },
      },
    ],
  },
  create(context) {
    const { folder, alias, aliasFolder } = context.options[0]
    const pathFrom = (root, path) => relative(resolve(context.cwd, root), path).replaceAll(sep, '/')

    function check(node) {
      const path = node.source?.value
      if (typeof path !== 'string' || !path.startsWith('..')) return
      const target = resolve(dirname(context.filename), path)
      if (!pathFrom(folder, target).startsWith('..')) return
      const name = pathFrom(aliasFolder, target)
      if (!name.startsWith('..')) context.report({ node, message: `Write '${alias}${name}', as all others do.` })
    }

    return everyImport(check)
  },
}

export default {
  meta: { name: 'layers' },
  rules: { 'imports-run-down': importsRunDown, 'alias-leads-out': aliasLeadsOut },
}
