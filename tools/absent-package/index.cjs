// Falsy, so that a caller who asks whether the package is there gets a no.
module.exports = undefined
